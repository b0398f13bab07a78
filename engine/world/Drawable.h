#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/world/View.h"

namespace engine {

struct Placement;

/// Something that cameras draw. Higher sorting layers lie above lower ones, then higher orders, then what is nearer to
/// the camera, then what was switched on later.
class Drawable : public Component {
public:
    int sortingLayer = 0;
    int order = 0;
    /// Below a canvas of the UI, that canvas draws it among its own, and cameras leave it out.
    bool isPartOfCanvas = false;

    virtual void Draw(const View& view) = 0;
    /// A failure is logged, and the others are still drawn.
    void DrawSafely(const View& view);

    void Describe(Fields& f) override;
    // A derived class that overrides these calls them.
    void OnEnable() override;
    void OnDisable() override;

    static void DrawAll(const View& view, LayerMask layers);

protected:
    /// Pictures and texts have smaller units than the world.
    static constexpr float pictureUnitsPerUnit = 100;
    /// Where a rectangle of picture units lies on the screen whose pivot is at the object's origin, in its x-y plane
    /// or upright on the screen.
    Placement PlaceRectangle(const View& view, glm::vec2 size, bool facesCamera, glm::vec2 pivot) const;

private:
    int slot = -1;
    std::uint32_t turn = 0;
};

} // namespace engine
