/*
 * Chooses a creep's numbered look, puts on the matching picture or sign, and picks the effect left
 * at its death. A number from the event goes before the remote setting, and holding one also makes
 * the creep worth points until they are awarded. A new event number goes straight to the update,
 * which touches the scene only if the number differs from the one worn. Meanwhile, hits record the
 * tower's element and colour for the death effect.
 */
#include "game/battle/waves/creeps/CreepSkin.h"

#include "engine/assets/Assets.h"
#include "engine/drawing/Audience.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/looks/effects/TintedEffect.h"
#include "game/battle/looks/units/UnitFrame.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/battle/waves/creeps/EventCreeps.h"
#include "game/core/NbGameManager.h"

namespace TDCore {

constexpr float hpTextDistance = 0.3f;

void CreepSkin::Begin() {
    lastElement = TowerElement::None;
    lastTowerColor = {};
    SetEventSkin(EventCreeps::running ? EventCreeps::running->skinOf(creep.object->name, creep.IsPlayer) : -1);
}

void CreepSkin::SetEventSkin(int skin) {
    eventCreep = skin;
    Update();
}

int CreepSkin::Number() const {
    // An event number of 0 wins here too, so the creep keeps its own look but still counts for
    // points.
    if (eventCreep >= 0) return eventCreep;
    return creep.isBoss ? 0 : std::max(NbGameManager::settings.creepSkinABC, 0);
}

std::string CreepSkin::GetChangedCreepSkinName(int skin) const {
    const auto isNamed = [&](std::string_view word) {
        // Only the name is lowered, so `word` must be in lower case. A name with both words counts
        // as a speeder: "BossSpeeder" with skin 3 gives "CreepSpeedSkin_3".
        return !std::ranges::search(creep.object->name, word, {}, [](unsigned char letter) {
                    return std::tolower(letter);
                }).empty();
    };
    return fmt::format("Creep{}Skin_{}", isNamed("speeder") ? "Speed" : isNamed("boss") ? "Boss" : "", skin);
}

/// Shows the event's sign on a creep whose kind has no skins.
static void ShowEventSign(engine::SceneObject& look, int skin) {
    engine::SceneObject* sign = look.Find("EventSign");
    if (sign == nullptr) return;
    const std::string picture = fmt::format("Pictures/Creep/Skins/Sign_{}", skin);
    sign->SetActive(skin > 0 && engine::Assets::FindResource(picture));
    if (sign->IsActiveSelf()) sign->GetComponent<engine::SpriteRenderer>()->picture = engine::Picture(picture);
}

void CreepSkin::Update() {
    const int wanted = hasSkins ? Number() : std::max(eventCreep, 0);
    // `renderObj` is checked first, so a call without one leaves `worn` alone and a later call can
    // still apply the number.
    if (!creep.renderObj || std::exchange(worn, wanted) == wanted) return;
    const engine::TemplateName death = fmt::format("Prefabs/CreepDeath/CreepDeath_{}", worn);
    // Stays unset for look 0 or a missing template, and `ShowDeath` then falls back to another
    // effect.
    ownDeath = worn > 0 && death ? death : engine::TemplateName();
    if (!hasSkins) return ShowEventSign(*creep.renderObj, worn);
    const std::string picture = "Pictures/Creep/Skins/" + GetChangedCreepSkinName(worn);
    if (auto* sprite = creep.renderObj->GetComponentInChildren<engine::SpriteRenderer>(true))
        sprite->picture = engine::Assets::FindResource(picture) ? engine::Picture(picture) : creep.icon;
}

float CreepSkin::HPTextDistance() const {
    const int skin = Number();
    return (skin >= 1 && skin <= 6) || skin == 10 ? hpTextDistance : 0;
}

void CreepSkin::AwardEventPoints() {
    // The number is taken away first, so a second call for the same creep counts nothing.
    if (std::exchange(eventCreep, -1) < 0 || !EventCreeps::running) return;
    if (creep.IsPlayer || GameControl::IsCoopMode()) EventCreeps::running->count(creep.object->name);
}

void CreepSkin::HitBy(Unit& attacker) {
    const UnitTower* tower = attacker.GetTower();
    if (tower == nullptr) return;
    lastElement = tower->ActiveElement();
    if (tower->unitFrame) lastTowerColor = tower->unitFrame->baseColour;
}

void CreepSkin::ShowDeath() const {
    if (!engine::Audience::IsThere()) return;
    const VisualObject& own = creep.effectDestroyed;
    if (!own.obj) return;
    // Null, for a boss or from the lookup, stands for the creep's own effect. That effect's
    // duration applies whichever look is shown.
    const engine::SceneObject* look = ownDeath       ? &*ownDeath
                                      : creep.isBoss ? nullptr
                                                     : ItemConstants::GetCreepDeathEffect(lastElement);
    engine::SceneObject* shown = ObjectPoolManager::Spawn(look != nullptr ? *look : *own.obj, creep.GetPos(),
                                                          creep.renderObj->transform.Rotation(), own.duration);
    TintedEffect::Tint(shown, lastTowerColor);
}

} // namespace TDCore
