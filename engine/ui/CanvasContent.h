#pragma once

#include "engine/drawing/PictureDrawing.h"
#include "engine/ui/Rect.h"

#include <vector>

namespace engine {

class Canvas;
class CanvasGroup;
class Drawable;
class Graphic;
class RectMask;
class SceneObject;

/// The graphics of one canvas in the order of drawing, with the masks and groups that hold for them.
class CanvasContent {
public:
    explicit CanvasContent(Canvas& canvas) : canvas(&canvas) {}

    Canvas* canvas;

    /// Looks at the tree again if it has changed.
    void Refresh();
    /// Canvases below this one with an order of their own draw and feel their part themselves.
    void Draw();
    SceneObject* ObjectAt(glm::vec2 point); ///< On the screen.
    void TellControls();

private:
    struct Group {
        CanvasGroup* group;
        int outer;
        float alpha = 1; // with those around it, as of this frame
    };
    struct Mask {
        RectMask* mask;
        int outer;
        Rect area{}; // on the screen, within those around it, as of this frame
    };
    struct Entry {
        Graphic* graphic; ///< None for a thing of the world, such as particles.
        int group, mask;
        unsigned place = 0; // version of its transform when it was drawn last
        Drawable* drawable = nullptr;
    };
    std::pair<int, int> GatherOuter(const SceneObject* object); ///< The group and the mask that hold below it.
    int GatherMask(const SceneObject& object, int outer);
    int GatherGroup(const SceneObject& object, int outer);
    void Gather(SceneObject& object, int group, int mask);
    void Measure(); ///< What holds for the whole frame.
    void DrawGraphic(Entry& entry);
    bool TakesTouches(int group) const;

    std::vector<Entry> entries;
    std::vector<Group> groups;
    std::vector<Mask> masks;
    std::vector<std::pair<Ref<Canvas>, bool>> inner; // each with whether it had its own order
    Rect screen;
    float scale = 1; // pixels of a unit
    unsigned seenTree = 0;
    const SceneObject* seenTop = nullptr;
};

} // namespace engine
