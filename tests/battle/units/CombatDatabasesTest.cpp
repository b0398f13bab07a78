/*
 * Checks the tables that battles read their content from: lookups by ID, name and index, the
 * damage multipliers, the import of an older resource list and the choice of perks. The lookups
 * run on whatever content the databases hold, so a change to that content can fail a test here
 * without a change to the code. One test walks through all towers, creeps and abilities and makes
 * sure that the IDs they mention exist. The perk test also needs a running game and a player
 * object, because choices are kept in the player's saved data.
 */
#include "game/battle/units/databases/Ability_DB.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/units/databases/DamageTable.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/units/databases/Perk_DB.h"
#include "game/battle/units/databases/Rsc_DB.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/shots/ShootObject.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/cards/catalog/CardCatalogs.h"
#include "game/core/bundles/AssetManager.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/SkillFields.h"
#include "tests/support/GameDriver.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>
#include <set>

using namespace TDCore;

namespace {

TEST(CombatDatabases, LookUpByIdAndIndex) {
    // Goes from static ID 0 to the template, from its prefab ID to an index, and back again.
    // Comparing pointers shows that every route ends at the same template and not at an equal
    // copy.
    const UnitTower* flame = Tower_DB::GetByPlayerInfoStaticID(0);
    ASSERT_NE(flame, nullptr);
    EXPECT_EQ(Tower_DB::GetPrefab(flame->prefabID), flame);
    EXPECT_EQ(Tower_DB::GetStaticId(flame->prefabID), 0);
    EXPECT_EQ(Tower_DB::GetItem(Tower_DB::GetPrefabIndex(flame->prefabID)), flame);
    EXPECT_EQ(flame->Get(&Stats::attackRange), flame->Level().attackRange) << "templates should have stats, too";
    // Valid indices run from 0 to size - 1, so these two lie just outside on either side.
    EXPECT_EQ(Tower_DB::GetItem(-1), nullptr);
    EXPECT_EQ(Tower_DB::GetItem(static_cast<int>(Tower_DB::GetList().size())), nullptr);
    // An unknown prefab ID gives -1 instead of an index. Passing that on to GetItem yields null,
    // as checked above.
    EXPECT_EQ(Tower_DB::GetPrefabIndex(-5), -1);
    EXPECT_EQ(Tower_DB::GetStaticId(-5), -1);
    EXPECT_EQ(Effect_DB::GetPrefab("Tide Slow")->name, "Tide Slow");
    EXPECT_EQ(Effect_DB::GetPrefab("Nonsense"), nullptr);
    EXPECT_FALSE(Perk_DB::GetList().empty());
}

TEST(CombatDatabases, CopyOldRecordsOnce) {
    // The old list has a single entry, so the two possible results differ: adding to the present
    // list would leave "Hammers" first, while replacing it leaves one entry, "Nuts".
    TextAssets::Add({{"resources/DB/RscDB_Obsolete.json", R"({"rscList": [{"name": "Nuts"}]})"}});
    EXPECT_EQ(Rsc_DB::GetName(0), "Hammers");
    Rsc_DB::CopyFromOldDB();
    EXPECT_EQ(Rsc_DB::GetCount(), 1);
    EXPECT_EQ(Rsc_DB::GetName(0), "Nuts");
}

TEST(CombatDatabases, DamageTableDefaultsToOne) {
    const int armours = static_cast<int>(DamageTable::GetAllArmorType().size());
    const int damages = static_cast<int>(DamageTable::GetAllDamageType().size());
    // The first argument picks the armour, the second picks the damage type within that armour's
    // modifiers.
    EXPECT_EQ(DamageTable::GetModifier(1, 0), DamageTable::GetAllArmorType()[1].modifiers[0]);
    // Indices below zero count as 0, so (-3, -1) reads the same cell as (0, 0).
    EXPECT_EQ(DamageTable::GetModifier(-3, -1), DamageTable::GetAllArmorType()[0].modifiers[0]);
    // Indices past the end aren't pulled back to the last entry. They give 1, which leaves the
    // damage as it is.
    EXPECT_EQ(DamageTable::GetModifier(armours, 0), 1);
    EXPECT_EQ(DamageTable::GetModifier(1, damages), 1);
    // An armour with too few modifiers would leave some damage types without a value of their own.
    for (const ArmorType& armour : DamageTable::GetAllArmorType()) EXPECT_EQ(std::ssize(armour.modifiers), damages);
}

TEST(CombatDatabases, EveryReferenceExists) {
    // The effects have to be collected first, since the checks of abilities and units look IDs up
    // in this set. An insert reports false when the ID is already taken, which reveals duplicates.
    std::set<int> effects, abilities;
    for (const auto& effect : Effect_DB::GetList())
        EXPECT_TRUE(effects.insert(effect->prefabID).second) << effect->name;
    for (const auto& ability : Ability_DB::GetList()) {
        EXPECT_TRUE(abilities.insert(ability->prefabID).second) << ability->name;
        for (const int id : ability->stats.effectOnHitIDList) EXPECT_TRUE(effects.contains(id)) << ability->name << id;
    }
    const auto check = [&](const Unit& unit) {
        SCOPED_TRACE(unit.unitName);
        // A unit may leave a reference empty, but a reference with text has to lead to an existing
        // object.
        for (const auto* shot : {&unit.shootObject, &unit.critShootObject, &unit.uniqueShootObject})
            EXPECT_TRUE(shot->ToText().empty() || *shot) << shot->ToText();
        EXPECT_TRUE(unit.trapObject.ToText().empty() || unit.trapObject) << unit.trapObject.ToText();
        // Turrets need a shot unless they are trap towers. Other units pass without one.
        EXPECT_TRUE(!unit.IsTurret() || unit.IsTrapTower() || unit.shootObject) << "has nothing to shoot";
        // Each level has its own lists, so a wrong ID at a high level would go unnoticed if only
        // the first were checked.
        for (const Stats& level : unit.statsList) {
            for (const auto* list : {&level.effectOnHitIDList, &level.supportEffectIDList, &level.switchOnHitIDList,
                                     &level.timeTriggeredEffect})
                for (const int id : *list) EXPECT_TRUE(effects.contains(id)) << "effect " << id;
            for (const auto* list : {&level.switchAbilityIDList, &level.specialAbilityIDList})
                for (const int id : *list) EXPECT_TRUE(abilities.contains(id)) << "ability " << id;
        }
    };
    for (const UnitTower* tower : Tower_DB::GetList()) check(*tower);
    for (const UnitCreep* creep : Creep_DB::GetList()) check(*creep);
    // Compares the counts only: a new tower needs a card and the other way round.
    EXPECT_EQ(Tower_DB::GetList().size(), CardCatalogs::Read().cards.size());
}

TEST(CombatDatabases, CardHasAtMostOneChosenPerk) {
    GameDriver game;
    AssetManager::LoadAssetBundle("databases");
    engine::SceneObject::Create("Player")->AddComponent<UserData>();
    // This is a reference to the player's own list, so the checks below see directly what
    // LevelPerk_DB writes into it.
    std::vector<int>& choices = UserData::Instance()->userDataInfo.skills.selectedPerksNew;
    const auto perks = LevelPerk_DB::GetList(true);
    ASSERT_GE(perks.size(), 2u);
    const LevelPerk &first = *perks[0], &second = *perks[1];
    // No perk may have this ID, or the removal below wouldn't happen.
    constexpr int nonsense = 4711;
    choices = {nonsense};
    // Choosing the first perk again neither adds it twice nor moves it behind the second. The
    // unknown ID survives all three calls.
    LevelPerk_DB::SelectPerk(first);
    LevelPerk_DB::SelectPerk(second);
    LevelPerk_DB::SelectPerk(first);
    EXPECT_EQ(choices, (std::vector<int>{nonsense, first.StaticPerkId, second.StaticPerkId}));
    // Besides finding the perk, this lookup tidies the list: it had three entries before and has
    // two afterwards.
    EXPECT_EQ(LevelPerk_DB::GetSelectedPerk(second.towerStaticId, true), &second);
    EXPECT_EQ(choices.size(), 2u) << "IDs without a perk should be removed";
    // Only the flag differs from the lookup above, yet the chosen perk isn't found.
    EXPECT_EQ(LevelPerk_DB::GetSelectedPerk(second.towerStaticId, false), nullptr);
    LevelPerk_DB::DeselectPerk(second.towerStaticId);
    EXPECT_EQ(LevelPerk_DB::GetSelectedPerk(second.towerStaticId, true), nullptr);
    EXPECT_FALSE(LevelPerk_DB::GetListForTower(first.towerStaticId).empty());
}

} // namespace
