/*
 * Plays a short flash and push when a creep is hit. `AnimationTrigger` stores the direction and
 * enables the component, `OnLateUpdate` advances the effect, and `Rest` ends it. The armour sign
 * works separately: `InitSpawn` notes the initial HP, and `DrainArmour` derives the fill from the
 * HP lost since then.
 */
#include "game/battle/looks/units/CreepFrame.h"

#include "engine/world/SpriteRenderer.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/waves/UnitCreep.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<CreepFrame> registeredCreepFrame;

void CreepFrame::InitFrame(Unit& unit) {
    creep = unit.GetCreep();
    UnitFrame::InitFrame(unit);
    Rest();
}

void CreepFrame::InitSpawn() {
    if (!creepArmour || GameControl::IsCoopMode()) return;
    startHP = creep->hp;
    creepArmour->fillAmount = creep->armour > 0 ? 1 : 0;
    creepArmour->object->SetActive(showsArmour && creep->armour > 0);
}

void CreepFrame::AnimationTrigger(const std::string& trigger) {
    UnitFrame::AnimationTrigger(trigger);
    // Comes before the early return, so that hits during a push still drain the sign. Only the
    // exact trigger "Hit" drains it, while every trigger that begins with "Hit" can start a push.
    if (trigger == "Hit") DrainArmour();
    if (IsEnabled() || !trigger.starts_with("Hit")) return;
    const glm::vec3 way = creep->GetPos() - creep->GetTargetPos();
    // Turned into the creep's own space, because the push is a local position. A zero vector can't
    // be normalized, so it stays zero and the creep just flashes.
    backwards = way != glm::vec3(0) ? glm::inverse(creep->renderObj->transform.Rotation()) * glm::normalize(way) : way;
    sinceHit = 0;
    SetEnabled(true);
}

void CreepFrame::DrainArmour() {
    if (!creepArmour || !creepArmour->IsActive() || !(creep->armour > 0) || GameControl::IsCoopMode()) return;
    // With 100 HP at the start, 80 now and 40 armour, the fill is 1 - 20 / 40 = 0.5. It is empty
    // from 60 HP down.
    creepArmour->fillAmount = std::clamp(1 - (startHP - creep->hp) / creep->armour, 0.0f, 1.0f);
    if (creepArmour->fillAmount <= 0) creepArmour->object->SetActive(false);
}

void CreepFrame::OnLateUpdate() {
    if (sinceHit >= pushSeconds) return Rest();
    flash->SetEnabled(sinceHit < flashSeconds);
    // Copied in every frame, so that the flash keeps matching the figure if its picture changes.
    flash->picture = figure->picture;
    flash->flipX = figure->flipX;
    flash->order = figure->order + 1;
    flash->color.a = 1 - sinceHit / flashSeconds;

    // Squaring makes the creep return quickly at first and then slow down: from 0.09 at the hit to
    // 0.0225 after half the time.
    const float left = 1 - sinceHit / pushSeconds;
    Transform().SetLocalPosition(backwards * (pushDistance * left * left));
    sinceHit += engine::Time::Delta();
}

/// Disables this component until the next hit, so that it costs no time.
void CreepFrame::Rest() {
    flash->SetEnabled(false);
    Transform().SetLocalPosition(glm::vec3(0));
    SetEnabled(false);
}

void CreepFrame::Describe(engine::Fields& f) {
    UnitFrame::Describe(f);
    f("figure", figure)("flash", flash)("creepArmour", creepArmour)("showsArmour", showsArmour);
    f("flashSeconds", flashSeconds)("pushSeconds", pushSeconds)("pushDistance", pushDistance);
}

} // namespace TDCore
