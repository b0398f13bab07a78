#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/rules/MergeBonusDataHandler.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/battle/waves/UnitCreep.h"
#include "tests/battle/screens/VisibleMatch.h"

#include <gtest/gtest.h>

using namespace TDCore;
using namespace TowerIDs;

namespace {

MatchDescription Event(EventID event) {
    MatchDescription description = MatchDriver::Duel();
    description.type = MatchType::SpecialEvent;
    description.eventId = event;
    return description;
}

/// Merges two plain towers and returns the bonuses of the merge: "H" for hammers, "T" for a tower, "C" for a creep, and
/// "L" for a higher level.
std::string BonusOfMerge(VisibleMatch& match, int level = 0) {
    TowerManager::DestroyAllTowers(true);
    const int hammers = match.Hammers();
    const std::size_t creeps = ActiveUnits::GetActiveUnitList().size();
    TowerManager::MergeTower(match.Build(Flame0, 0, level), match.Build(Flame0, 1, level));
    std::string bonus;
    if (match.Hammers() > hammers) bonus += "H";
    if (TowerManager::GetActiveTowerList(true).size() > 1) bonus += "T";
    const bool isHigher = match.TowerOn(1).level > level + 1;
    match.game.PlayFrames(3);
    if (ActiveUnits::GetActiveUnitList().size() > creeps) bonus += "C";
    return isHigher ? bonus + "L" : bonus;
}

TEST(EventRules, MergeBonusesFollowOddsAndLimits) {
    VisibleMatch match(VisibleMatch::Waves::Come, Event(EventID::MergeBonus));
    match.PlayIntro();
    SpawnManager::Instance()->StopRoutines();
    GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
    MergeBonusData& data = engine::SceneManager::FindFirst<MergeBonusDataHandler>()->bonusData.value();

    std::map<char, int> seen;
    for (int i = 0; i < 60; ++i) {
        const std::string bonus = BonusOfMerge(match);
        EXPECT_LE(std::ssize(bonus), data.maxMergeEffects);
        for (const char kind : bonus) ++seen[kind];
    }
    EXPECT_EQ(seen.size(), 4u);
    EXPECT_GT(seen['H'], seen['L']);

    data.bonusHammersOdds = data.bonusTowersOdds = data.spawnCreepOdds = data.bonusLevelsOdds = data.noEffectOdds = 0;
    const struct {
        int least, most, level;
        const char* bonus;
    } cases[] = {{0, 4, 0, ""}, {2, 4, 0, "CL"}, {4, 4, 0, "HTCL"}, {4, 1, 0, "H"}, {4, 0, 0, ""}, {1, 4, 5, ""}};
    for (const auto& each : cases) {
        data.minMergeEffects = each.least;
        data.maxMergeEffects = each.most;
        EXPECT_EQ(BonusOfMerge(match, each.level), each.bonus) << each.least << " to " << each.most;
    }
}

TEST(EventRules, DraggingMovesTowersOnOwnBoard) {
    VisibleMatch match(VisibleMatch::Waves::None, Event(EventID::MoveTowers));
    match.Build(Flame0, 0, 2);
    match.Build(Sprout17, 1);
    match.DragTower(0, 7);
    match.game.Wait(0.5);
    EXPECT_EQ(match.TowerOn(7).level, 2);
    EXPECT_EQ(TowerManager::GetTowerOnNode(true, 0), nullptr);
    match.game.Drag(match.PositionOfNode(7), match.PositionOfNode(7, false));
    match.game.Wait(0.5);
    EXPECT_EQ(match.TowerOn(7).level, 2);
    EXPECT_FALSE(TowerManager::CanMoveTower(match.TowerOn(1), 2)) << "sprouts can't be moved";
    EXPECT_FALSE(TowerManager::Instance()->rules.checkMergeBonus) << "this rule belongs to another event";
}

TEST(EventRules, TrapsSlowCreepsOnBothRoads) {
    VisibleMatch match(VisibleMatch::Waves::Come, Event(EventID::TrapMatch));
    match.PlayIntro();
    GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
    const auto traps = [] { return engine::SceneManager::FindAll<TrapObject>().size(); };
    match.game.Wait(7.5);
    EXPECT_EQ(traps(), 0u);
    match.game.Wait(1.5);
    EXPECT_EQ(traps(), 4u);
    for (const bool isPlayer : {true, false})
        match.game.WaitUntil(
            [&] {
                return std::ranges::any_of(ActiveUnits::GetActiveUnitList(), [&](Unit* unit) {
                    const UnitCreep* creep = unit->GetCreep();
                    return creep->IsPlayer == isPlayer && creep->GetSpeed() < creep->GetBaseSpeed();
                });
            },
            30, "a slowed creep");
}

} // namespace
