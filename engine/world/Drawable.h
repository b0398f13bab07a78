#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/world/View.h"

namespace engine {

struct Placement;

/// Something that cameras draw. Higher sorting layers are on top. Within a layer, higher orders are on top, then nearer
/// objects, then those that were enabled later.
class Drawable : public Component {
public:
    int sortingLayer = 0;
    int order = 0;
    /// Whether this is below a canvas of the UI. If so, the canvas draws it, and cameras skip it.
    bool isPartOfCanvas = false;

    virtual void Draw(const View& view) = 0;
    /// Logs an exception instead of throwing it, so that other objects are still drawn.
    void DrawSafely(const View& view);

    void Describe(Fields& f) override;
    // If you override these, call the base class's versions.
    void OnEnable() override;
    void OnDisable() override;

    static void DrawAll(const View& view, LayerMask layers);

protected:
    /// The number of picture or text units in one unit of the world.
    static constexpr float pictureUnitsPerUnit = 100;
    /// Returns where a rectangle of picture units is on the screen. Its pivot is at the object's origin. It lies in the
    /// object's x-y plane or, if it faces the camera, upright on the screen.
    Placement PlaceRectangle(const View& view, glm::vec2 size, bool facesCamera, glm::vec2 pivot) const;

private:
    int slot = -1;
    std::uint32_t turn = 0;
};

} // namespace engine
