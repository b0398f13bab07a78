#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/world/View.h"

namespace engine {

/// Shows the world as it is seen along the object's z axis, without perspective. Turned by (90, 0, 0) it looks down on
/// the x-z plane. Places on the screen are pixels from its lower left corner, y up, with the distance in front of the
/// camera as z.
class Camera : public Component {
public:
    float halfHeight = 5; ///< Half of what the screen's height shows, in units.
    LayerMask layers;     ///< What it shows.
    int order = 0;        ///< Cameras of higher orders draw over the others.
    bool clears = true;   ///< Fills the screen with the background first.
    Color background{0, 0, 0, 1};

    /// The first active one with the tag "MainCamera". None when there is none.
    static Camera* Main();

    glm::vec3 WorldToScreen(const glm::vec3& world) const;
    glm::vec3 ScreenToWorld(const glm::vec3& screen) const;
    /// What lies under a place on the screen.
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
