/*
 * Replaces the waves of a match with a test creep whose hit points are restored in each step.
 * `EnterTestMode` must come first, since `Step` does nothing without it.
 */
#include "game/battle/waves/spawning/TestCreep.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

static const std::string testKind = "Creep_Base_Boss";

void TestCreep::EnterTestMode() {
    isTestMode = true;
    manager.spawnCDType = SpawnCDType::Spawned;
    manager.bosses.roll.Stop();
    // The largest values keep the boss countdown from running out during the test.
    manager.bosses.timeToNextBoss = std::numeric_limits<float>::max();
    manager.bosses.bossRound = std::numeric_limits<int>::max();
    manager.leads.Reset();
    GameControl::Instance()->gameState = GameControl::GameState::Playing;
}

void TestCreep::SpawnTestCreep(bool isPlayer, float hp) {
    const UnitCreep* kind = UnitCreep::FindTemplate(testKind);
    Path* path = Path::OfSide(isPlayer);
    if (kind == nullptr || path == nullptr) return;
    testHpOverride = hp;
    // Wave 0 has to exist and be the current one before it is marked below.
    manager.GenerateUpTo(0);
    manager.SetCurrentWaveIdx(0);
    manager.CurrentWave()->isBossWave = true; // so that towers with special rules for boss waves use them
    manager.factory.Spawn(*kind, {.hp = hp}, 0, *path);
}

void TestCreep::ClearTestCreep() {
    // This is a copy, so the loop doesn't depend on the live list while creeps are being
    // destroyed.
    const std::vector<Unit*> creeps = ActiveUnits::GetActiveUnitList();
    for (auto last = creeps.rbegin(); last != creeps.rend(); ++last) (*last)->Destroyed(false);
}

void TestCreep::Step() {
    if (!isTestMode || ActiveUnits::GetActiveUnitList().empty()) return;
    UnitCreep& creep = *ActiveUnits::GetActiveUnitList().front()->GetCreep();
    creep.hp = testHpOverride;
    // Without further points on its way, the creep stays where it is.
    creep.subPath.clear();
}

} // namespace TDCore
