/*
 * Gives a tutorial and the match one vocabulary, which `onTutorialActionE` carries. The values are
 * numbered by position, so a new one in the middle shifts those after it; that matters wherever
 * they are kept as numbers.
 */
#pragma once

namespace TDCore {

/// Steps and events of a match with a tutorial.
enum class TutorialStep {
    InitManagers,
    AIBuiltTowers,
    FirstUserTowerBuilt,
    AllUserTowerBuilt,
    ExplainingMergingTower,
    TowerMerged,
    ExplainingTowerUpgrade,
    UpgradedTower,
    ExplainingGoal,
    GameGoalKillingCreep,
    GameGoalSurviveLonger,
    None,
    MergeMessage1,
    MergeMessage2,
    MergeMessage3,
    CreepMessage,
    SurviveMessage,
    HammerMessage,
    BuildDisabled,
    UpgradeMessage,
    UpgradeMessage2,
    UpgradeWait,
    NotEnoughTowers,
    CreepMessage2,
    HeartLost,
    HeartMessage,
    CoopMessage1,
    CoopMessage2,
    CoopMessage3,
    UserTowerBuilt,
    AIHeartLost,
    CreepKilled,
    GameOver,
};

} // namespace TDCore
