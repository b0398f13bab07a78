#include "engine/scene/Scene.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/battle/units/databases/Ability_DB.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/units/databases/DamageTable.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/units/databases/Perk_DB.h"
#include "game/battle/units/databases/Rsc_DB.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/units/shots/ShootObject.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/core/testers/Option.h"
#include "game/testers/match/TestedFight.h"

#include <fmt/ranges.h>
#include <functional>

namespace UnitOptions {
namespace {

using namespace TDCore;

std::vector<std::string> EffectNames() {
    std::vector<std::string> names;
    for (const EffectPtr& effect : Effect_DB::GetList()) names.push_back(effect->name);
    return names;
}
std::string chosenEffect = "Instant Death";

int ChosenEffect() {
    const EffectPtr effect = Effect_DB::GetPrefab(std::string_view(chosenEffect));
    return effect != nullptr ? effect->prefabID : -1;
}

template <class Change> void ChangeTowers(Change change) {
    if (!TestedFight::BeginChange()) return;
    for (UnitTower* tower : TowerManager::GetActiveTowerList(true)) std::invoke(change, *tower);
}

/// Logs a line for each record, with its index in the list and its name.
template <class List, class Name> void LogLabels(const char* database, const List& records, Name name) {
    std::string labels;
    for (int index = 0; const auto& record : records)
        labels += fmt::format("\n{} - {}", index++, std::invoke(name, *record));
    engine::Log::Info("{}:{}", database, labels);
}

void ListDatabases() {
    LogLabels("Towers", Tower_DB::GetList(), &UnitTower::unitName);
    LogLabels("Creeps", Creep_DB::GetList(), &UnitCreep::unitName);
    LogLabels("Effects", Effect_DB::GetList(), &Effect::name);
    LogLabels("Abilities", Ability_DB::GetList(), &Ability::name);
    LogLabels("Perks", Perk_DB::GetList(), &Perk::name);
    LogLabels("Resources", Rsc_DB::GetList(), &RscItem::name);
    LogLabels("Skills", LevelPerk_DB::GetList(false), &LevelPerk::perkName);
    for (const ArmorType& armor : DamageTable::GetAllArmorType())
        engine::Log::Info("Armour {}: {}", armor.name, fmt::join(armor.modifiers, ", "));
}

void StrikeNow() {
    if (!TestedFight::BeginChange()) return;
    for (ShootObject* shot : engine::SceneManager::FindAll<ShootObject>()) shot->HitImmediate();
}

std::string AboutLeadingCreep() {
    const UnitCreep* creep = ActiveUnits::GetFurthestCreep(true, false);
    if (creep == nullptr) return "none";
    return fmt::format("hit points {:.0f}%, shield {:.0f}%, dodges {:.0f}%, takes {:.0f}% less",
                       creep->GetHPRatio() * 100, creep->GetSHRatio() * 100, creep->GetDodge() * 100,
                       creep->GetDmgReduction() * 100);
}

constexpr testers::Details inAFight{.needs = &TestedFight::MayChange};
const testers::Option options[] = {
    {"Units", "LeadingCreep", &AboutLeadingCreep, inAFight},
    {"Units", "PlayerAttackModifier", [] { return UnitLevel::GetDamageLevelMod(UnitLevel::towerLevel); }, inAFight},
    {"Units", "PlayerDefenceModifier", [] { return UnitLevel::GetCreepHPMod(UnitLevel::creepLevel); }, inAFight},
    {"Units", "EffectToGive", &chosenEffect, {.sort = 1, .choices = &EffectNames}},
};
const testers::Action actions[] = {
    {"Units", "StrikeNow", &StrikeNow, inAFight},
    {"Units", "ListDatabases", &ListDatabases, inAFight},
    {"Units", "CycleTargetModes", [] { ChangeTowers(&Unit::CycleTargetMode); }, inAFight},
    {"Units",
     "AddOnHitEffect",
     [] { ChangeTowers([](Unit& tower) { tower.AddToHitEffects(ChosenEffect(), true); }); },
     {.sort = 2, .needs = &TestedFight::MayChange}},
    {"Units",
     "RemoveOnHitEffect",
     [] { ChangeTowers([](Unit& tower) { tower.RemoveFromHitEffects(ChosenEffect()); }); },
     {.sort = 3, .needs = &TestedFight::MayChange}},
    {"Units",
     "AddSupportEffect",
     [] { ChangeTowers([](Unit& tower) { tower.AddToSupportEffects(ChosenEffect(), true); }); },
     {.sort = 4, .needs = &TestedFight::MayChange}},
    {"Units",
     "RemoveSupportEffect",
     [] { ChangeTowers([](Unit& tower) { tower.RemoveFromSupportEffects(ChosenEffect()); }); },
     {.sort = 5, .needs = &TestedFight::MayChange}},
};

} // namespace
} // namespace UnitOptions
