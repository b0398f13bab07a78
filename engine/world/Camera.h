#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/world/View.h"

namespace engine {

/// Shows the world along the object's z axis, without perspective. With the angles (90, 0, 0), it looks down on the x-z
/// plane. Screen positions are in pixels from the lower left corner, with y up and the distance from the camera as z.
class Camera : public Component {
public:
    float halfHeight = 5; ///< Half the height of the visible world, in units.
    LayerMask layers;     ///< The layers that it shows.
    int order = 0;        ///< Cameras with a higher order draw over the others.
    bool clears = true;   ///< Whether to fill the screen with the background first.
    Color background{0, 0, 0, 1};

    /// Returns the first active camera with the tag "MainCamera", or nullptr if there is none.
    static Camera* Main();

    glm::vec3 WorldToScreen(const glm::vec3& world) const;
    glm::vec3 ScreenToWorld(const glm::vec3& screen) const;
    /// Returns how this camera maps the world onto the screen.
    View GetView() const;

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    static void DrawAll();
    void Draw() const;
    static const bool drawsEveryFrame;
};

} // namespace engine
