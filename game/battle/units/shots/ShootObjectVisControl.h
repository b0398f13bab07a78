#pragma once

#include "engine/core/Fields.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/SceneObject.h"
#include "engine/values/Curve.h"
#include "engine/values/Gradient.h"

#include <array>
#include <optional>
#include <vector>

namespace engine {
class LineRenderer;
class SpriteRenderer;
class TrailRenderer;
} // namespace engine

namespace TDCore {

class ShootObjectHitEffect;
class Unit;

/// Shows a shot or a trap: a sprite that can grow, spin and change on its way, a trail, lines, and an effect where it
/// lands. The shots of area towers only travel along the creeps' path. Nothing here changes an attack.
class ShootObjectVisControl {
public:
    /// Finds the parts of a template among its children: a sprite, a trail, lines and a hit effect. All are optional.
    void TakeParts(const engine::SceneObject& look);
    engine::Ref<engine::SpriteRenderer> projSpriteRenderer;
    engine::Ref<engine::SceneObject> projSpriteContainer; ///< The part that is scaled and rotated.
    engine::Ref<engine::TrailRenderer> trailRenderer;
    std::vector<engine::Ref<engine::LineRenderer>> lineRenderers;
    engine::Ref<ShootObjectHitEffect> hitEffect;

    engine::Picture projSprite;
    std::vector<engine::Picture> animateSpriteFrames;
    bool startWithRandomFrame = false;
    bool scaleOverTime = false;
    glm::vec3 startScale{0}, endScale{1};
    bool rotateOverTime = false, startRandomRotation = false;
    float rotateSpeed = 5;
    bool useUnitColours = true; ///< Whether to use the colour of the unit's tile.
    bool changeColourOverTime = false;
    engine::Curve colourCurve{"0 1, 1 0"};
    engine::Gradient colourGradient;
    bool matchTrailRendererColorToTileBase = true;
    bool showTrailRenderer = true;
    /// Indexed by the upgrades that the side has bought for the tower.
    std::array<float, 7> scaleMultiplierPerLevel{0.8f, 1.0f, 1.1f, 1.2f, 1.3f, 1.4f, 1.5f};
    float pathTraverseSpeed = 60; ///< Units per second.

    struct Start {
        Unit* source = nullptr;
        float seconds = 1; ///< How long `progress` takes to reach 1.
        engine::SceneObject* carrier = nullptr;
        bool isArea = false;
        std::optional<engine::Color> colour;
        float size = 1; ///< Share of the full size. The trail gets fainter instead.
    };
    void InitVis(const Start& start);
    void UpdateVis(float seconds);
    void Prefetch() const { engine::ObjectMemory::Prefetch(&hitEndsAt); }

    /// Shows the hit effect. Returns true if there is one to see: the shot or trap must then wait until `HitIsOver`.
    /// Only a few of these effects are shown per step.
    bool Hit(const glm::vec3& position, bool hide);
    bool HitIsOver() const;
    /// Marks the place where a shot lost its target.
    void FlagDeadshot(const glm::vec3& position) const;

    void Describe(engine::Fields& f);

private:
    float ScaleOf(const Unit* source) const;
    bool BeginOnPath(const Start& start);
    void TravelOnPath(float seconds);
    void Show(bool shown);
    void ShowFrame();

    engine::Ref<engine::SceneObject> carrier;
    engine::Color displayColour;
    float duration = 1;
    float progress = 0; ///< From 0 at the start to 1.
    float scaleValue = 1;
    std::size_t currentFrame = 0;
    float frameTime = 0;
    double hitEndsAt = 0; ///< In fight time, because particles depend on the frame rate.

    std::vector<glm::vec3> pathPoints; ///< Empty unless the shot travels along the path.
    std::size_t currentPathIndex = 0;
};

} // namespace TDCore
