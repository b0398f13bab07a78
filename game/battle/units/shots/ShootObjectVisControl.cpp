/*
 * Controls how a shot looks from start to hit, and moves the shots that travel along the path.
 * `InitVis` resets the state for each use of a pooled shot, `UpdateVis` advances it in every step,
 * and `Hit` hides the shot and starts the hit effect. A filled `pathPoints` marks a shot on the
 * path: it moves even without an audience and skips the other animations. Those need an audience,
 * while the times that decide when a shot ends don't.
 */
#include "game/battle/units/shots/ShootObjectVisControl.h"

#include "engine/core/Random.h"
#include "engine/drawing/Audience.h"
#include "engine/world/LineRenderer.h"
#include "engine/world/SpriteRenderer.h"
#include "engine/world/TrailRenderer.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/fight/FightClock.h"
#include "game/battle/looks/effects/TintedEffect.h"
#include "game/battle/looks/units/UnitFrame.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/shots/ShootObjectHitEffect.h"
#include "game/battle/waves/Path.h"
#include "game/core/NbGameManager.h"

#include <algorithm>
#include <array>

namespace TDCore {
namespace {

constexpr int maxHitEffectsPerStep = 10;
constexpr float reachesWaypoint = 0.35f; // units
constexpr float degreesPerSpin = 35;

/// Returns whether a shot is hidden because the player is dragging another tower, which depends on the settings.
bool IsHiddenByDragging(const Unit* source) {
    return source != nullptr && source->IsPlayer && NbGameManager::settings.dragDamageMode != 0 &&
           TowerDrag::InDragNDropPhase() && !TowerDrag::TowerIsDragNDrop(*source);
}

/// Returns whether another hit effect may be shown in this step, and counts it.
bool MayShowHit() {
    // Both counters are shared by all shots. The first call in a new step resets `shown`, and the
    // calls that find it at 0 to 9 may show their effect.
    static std::int64_t step = 0;
    static int shown = 0;
    if (step != FightClock::Steps()) shown = 0;
    step = FightClock::Steps();
    return shown++ < maxHitEffectsPerStep;
}

} // namespace

void ShootObjectVisControl::TakeParts(const engine::SceneObject& look) {
    projSpriteRenderer = look.GetComponentInChildren<engine::SpriteRenderer>(true);
    if (projSpriteRenderer) {
        projSpriteContainer = projSpriteRenderer->object;
        if (!projSprite.IsEmpty()) projSpriteRenderer->picture = projSprite;
    }
    trailRenderer = look.GetComponentInChildren<engine::TrailRenderer>(true);
    hitEffect = look.GetComponentInChildren<ShootObjectHitEffect>(true);
    // Cleared first, so that a second call doesn't list a line twice. The shot's lightning timer
    // depends on the number of lines.
    lineRenderers.clear();
    for (engine::LineRenderer* line : look.GetComponentsInChildren<engine::LineRenderer>(true))
        lineRenderers.emplace_back(line);
}

float ShootObjectVisControl::ScaleOf(const Unit* source) const {
    const int upgrades = source != nullptr ? TowerUpgrades::Level(source->IsPlayer, source->prefabID) : 0;
    // Levels beyond the table use its last entry: with three entries, level 5 takes the one at
    // index 2. The table needs at least one entry.
    return scaleMultiplierPerLevel[std::clamp<std::size_t>(upgrades, 0, scaleMultiplierPerLevel.size() - 1)];
}

void ShootObjectVisControl::InitVis(const Start& start) {
    carrier = start.carrier;
    // `UpdateVis` divides by the duration, so it can't be 0.
    duration = std::max(start.seconds, 0.01f);
    progress = frameTime = 0;
    hitEndsAt = 0;
    scaleValue = ScaleOf(start.source) * start.size;
    // This comes before the check for an audience, because the shot has to travel without one too.
    if (BeginOnPath(start)) return Show(true);
    if (!engine::Audience::IsThere()) return;

    const UnitFrame* frame = start.source != nullptr ? start.source->unitFrame.Get() : nullptr;
    // A given colour wins over that of the unit's frame. Without either, the default colour is
    // used.
    displayColour = start.colour ? *start.colour : frame != nullptr ? frame->DisplayColour() : engine::Color();
    Show(!IsHiddenByDragging(start.source));
    // The trail fades from the shot's size share to invisible, so the smaller shots in a crowd
    // also have fainter trails.
    if (trailRenderer && matchTrailRendererColorToTileBase)
        trailRenderer->colorAlong.Set(displayColour.WithAlpha(start.size), displayColour.WithAlpha(0));
    if (projSpriteRenderer && (useUnitColours || start.colour)) projSpriteRenderer->color = displayColour;
    if (!animateSpriteFrames.empty()) {
        const int last = static_cast<int>(animateSpriteFrames.size()) - 1;
        currentFrame = startWithRandomFrame ? engine::Random::Decoration().Range(0, std::max(last, 1)) : 0;
        ShowFrame();
    }
    if (!projSpriteContainer) return;
    engine::Transform& container = projSpriteContainer->transform;
    container.SetLocalScale((scaleOverTime ? startScale : glm::vec3(1)) * scaleValue);
    const float turn = startRandomRotation ? engine::Random::Decoration().Range(0.0f, 360.0f) : 0;
    container.SetLocalAngles({90, turn, 0}); // flat on the board
}

void ShootObjectVisControl::UpdateVis(float seconds) {
    if (!pathPoints.empty()) return TravelOnPath(seconds);
    if (!engine::Audience::IsThere()) return;
    // With a duration of 0.5, a step of 0.02 seconds adds 0.04. The progress stays at 1 if the
    // flight takes longer than expected.
    progress = std::min(progress + seconds / duration, 1.0f);
    if (projSpriteContainer) {
        engine::Transform& container = projSpriteContainer->transform;
        // From scale 1 to 2, a progress of 0.25 gives 1.25, which is then multiplied by the scale
        // for upgrades and crowding.
        if (scaleOverTime) container.SetLocalScale((startScale + (endScale - startScale) * progress) * scaleValue);
        if (rotateOverTime) container.Turn({0, 0, 1}, rotateSpeed * seconds * degreesPerSpin);
    }
    if (projSpriteRenderer && changeColourOverTime && !useUnitColours)
        projSpriteRenderer->color = colourGradient.At(std::clamp(colourCurve.At(progress), 0.0f, 1.0f));
    // All frames together fill the duration once: three frames in 0.6 seconds get 0.2 seconds
    // each. A longer flight starts again with the first.
    if (animateSpriteFrames.size() > 1 &&
        (frameTime += seconds) >= duration / static_cast<float>(animateSpriteFrames.size())) {
        frameTime = 0;
        currentFrame = (currentFrame + 1) % animateSpriteFrames.size();
        ShowFrame();
    }
}

void ShootObjectVisControl::ShowFrame() {
    if (projSpriteRenderer) projSpriteRenderer->picture = animateSpriteFrames[currentFrame];
}

void ShootObjectVisControl::Show(bool shown) {
    if (!engine::Audience::IsThere()) return;
    if (projSpriteRenderer) projSpriteRenderer->SetEnabled(shown);
    if (trailRenderer) trailRenderer->SetEnabled(shown && showTrailRenderer);
    for (const auto& line : lineRenderers)
        if (line) line->points.clear(); // the shot redraws them in every step
}

// ---------------------------------------------------------------- hit effects

bool ShootObjectVisControl::Hit(const glm::vec3& position, bool hide) {
    // The caller takes false as a sign that it needn't wait, and returns the shot to the pool.
    if (!pathPoints.empty()) return false;
    if (hide) Show(false);
    // The effect is checked first, so that shots without one don't use up the limit for this step.
    if (!hitEffect || !MayShowHit()) return false;
    if (engine::Audience::IsThere()) hitEffect->Play(position, displayColour);
    // Set without an audience too, so that the shot stays out of the pool for the same time on
    // every machine.
    hitEndsAt = FightClock::Now() + hitEffect->Seconds();
    return true;
}

bool ShootObjectVisControl::HitIsOver() const { return FightClock::Now() >= hitEndsAt; }

// Uses `displayColour`, which `InitVis` must have set before.
void ShootObjectVisControl::FlagDeadshot(const glm::vec3& position) const {
    static const engine::TemplateName mark{"battle/effects/Deadshot"};
    constexpr float seconds = 1.5f;
    TintedEffect::Tint(ObjectPoolManager::Spawn(*mark, position, {1, 0, 0, 0}, seconds), displayColour);
}

// ---------------------------------------------------------------- along the path

bool ShootObjectVisControl::BeginOnPath(const Start& start) {
    // Points left from an earlier use would keep a normal shot on the path.
    pathPoints.clear();
    if (start.source == nullptr) return false;
    if (const UnitTower* tower = start.source->GetTower())
        tower->scripts.Call(&AbstractTowerScript::ChooseShotPath, pathPoints);
    // The tower's scripts choose first. Only if they add no points does an area shot take the
    // whole path of its side.
    if (pathPoints.empty() && (start.isArea || start.source->IsAOE()))
        if (const Path* path = Path::OfSide(start.source->IsPlayer)) pathPoints = path->GetAllWaypointList();
    if (pathPoints.empty()) return false;
    currentPathIndex = 0;
    carrier->transform.SetPosition(pathPoints.front());
    return true;
}

// Each step either moves the shot or switches to the next waypoint. After the last one, the shot
// is only hidden and doesn't return to the pool here.
void ShootObjectVisControl::TravelOnPath(float seconds) {
    if (currentPathIndex >= pathPoints.size() || !carrier) return Show(false);
    const glm::vec3 from = carrier->transform.Position(), way = pathPoints[currentPathIndex] - from;
    const float distance = glm::length(way);
    if (distance <= reachesWaypoint) ++currentPathIndex;
    else carrier->transform.SetPosition(from + way * std::min(pathTraverseSpeed * seconds / distance, 1.0f));
}

void ShootObjectVisControl::Describe(engine::Fields& f) {
    f("projSpriteRenderer", projSpriteRenderer)("projSpriteContainer", projSpriteContainer);
    f("trailRenderer", trailRenderer)("lineRenderers", lineRenderers)("hitEffect", hitEffect);
    f("projSprite", projSprite)("animateSpriteFrames", animateSpriteFrames)("startWithRandomFrame",
                                                                            startWithRandomFrame);
    f("scaleOverTime", scaleOverTime)("startScale", startScale)("endScale", endScale);
    f("rotateOverTime", rotateOverTime)("startRandomRotation", startRandomRotation)("rotateSpeed", rotateSpeed);
    f("useUnitColours", useUnitColours)("changeColourOverTime", changeColourOverTime);
    f("colourCurve", colourCurve)("colourGradient", colourGradient);
    f("matchTrailRendererColorToTileBase", matchTrailRendererColorToTileBase)("showTrailRenderer", showTrailRenderer);
    f("scaleMultiplierPerLevel", scaleMultiplierPerLevel)("pathTraverseSpeed", pathTraverseSpeed);
}

} // namespace TDCore
