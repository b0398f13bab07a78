/*
 * Scales damage and creeps' hit points with factors from two tables, which the scene's instance
 * reads when it is created. The static functions that need the tables check for an instance first,
 * and without one return the plain value, or 0 for an entry. Scaling picks an entry by level,
 * whereas the checks for buffs and armour compare the second entries.
 */
#include "game/battle/units/attack/UnitLevel.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/battle/match/GameController.h"
#include "game/core/bundles/AssetManager.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<UnitLevel> registeredUnitLevel;

void UnitLevel::Modifiers::Describe(engine::Fields& f) {
    f("damageLevelBuffs", damageLevelBuffs)("creepHPBuffs", creepHPBuffs);
}

void UnitLevel::OnCreate() {
    if (Available()) {
        engine::Log::Error("Error, there are multiple instance of UnitLevel in the scene");
        return;
    }
    SceneSingleton::OnCreate();
    if (const auto text = AssetManager::LoadExpMods()) engine::FromJson(*text, mods);
    // Without the file, nothing is scaled. The second entries are compared to find out whether towers or creeps are
    // stronger, so each table needs one.
    for (auto* table : {&mods.damageLevelBuffs, &mods.creepHPBuffs})
        if (table->size() < 2) table->resize(2, 1);
}

/// Returns the entry for a level. Levels below 1 use the first entry, and high ones the last but one.
static float Scale(const std::vector<float>& table, int level) {
    // With two entries the range is 1 to 1, so the index is 0 whatever the level. With five, level
    // 9 becomes 4 and picks index 3. The clamp needs at least two entries, which OnCreate ensures.
    return table[std::clamp(level, 1, static_cast<int>(table.size()) - 1) - 1];
}

float UnitLevel::GetFinalDamage(int sourceLevel, float damage, bool ignore) {
    if (ignore || !Available() || GameController::IsCoopGame()) return damage;
    return damage * Scale(Instance()->mods.damageLevelBuffs, sourceLevel);
}

float UnitLevel::ModifyCreepHP(float hitPoints, bool ignore) {
    if (ignore || !Available() || GameController::IsCoopGame()) return hitPoints;
    return hitPoints * Scale(Instance()->mods.creepHPBuffs, creepLevel);
}

// Takes an index from 0, not a level. Past the end the result is 0, but a negative index makes
// at() throw.
static float At(const std::vector<float>& table, int index) {
    return index < std::ssize(table) ? table.at(static_cast<std::size_t>(index)) : 0;
}
float UnitLevel::GetDamageLevelMod(int index) { return Available() ? At(Instance()->mods.damageLevelBuffs, index) : 0; }
float UnitLevel::GetCreepHPMod(int index) { return Available() ? At(Instance()->mods.creepHPBuffs, index) : 0; }

float UnitLevel::GetCreepArmourMultiplier() {
    // Second entries of 1.3 for creeps and 1.1 for damage give 0.2. If damage is ahead, the result
    // is 0, not a negative share.
    return GameController::IsCoopGame() ? 0 : std::max(GetCreepHPMod(1) - GetDamageLevelMod(1), 0.0f);
}
// With equal entries, neither this nor AreCreepsArmored is true.
bool UnitLevel::AreTowersBuffed() { return !GameController::IsCoopGame() && GetDamageLevelMod(1) > GetCreepHPMod(1); }
bool UnitLevel::AreCreepsArmored() { return !GameController::IsCoopGame() && GetCreepHPMod(1) > GetDamageLevelMod(1); }

float UnitLevel::CritMultiplier(bool isPlayer) { return GameController::match.Side(isPlayer).critMultiplier; }

} // namespace TDCore
