#pragma once

#include "game/opponents/planner/Strategies.h"

#include <map>
#include <span>
#include <string>
#include <vector>

namespace TDCore {

class UnitTower;

/// What a bot aims for and remembers, and what it sees on its board. None of these functions changes anything.
class BotView {
public:
    static constexpr int fullBoard = 15;

    bool isPlayer = false;
    std::map<int, int> layoutGoals; ///< How many towers of each template the bot wants to keep.
    /// Weight of `layoutGoals` in a merge's value. The rest is the weight of the tower's level and upgrades.
    float mergeGoalWeight = 0.5f;
    /// Weight of `layoutGoals` in an upgrade's value. The rest is the weight of the card's stars on the board.
    float upgradeGoalWeight = 0.5f;
    std::string nextBossTitle;           ///< In lower case.
    bool wasPlayingFromCassette = false; ///< The bot has taken over a replay's board, which wasn't built for its goals.
    double lastNukeTime = -1;
    bool refillsHappening = false;

    std::span<UnitTower* const> Towers() const;
    std::span<const UnitTower* const> Deck() const;
    int Hammers() const;
    int TowerPrice() const;
    /// Returns how far the first creep on the bot's path still has to walk.
    float DistanceLeft() const { return DistanceLeft(isPlayer); }
    static float DistanceLeft(bool isPlayer);
    bool NextBossIs(std::string_view word) const { return nextBossTitle.find(word) != std::string::npos; }
    static bool IsBossWave();
    static bool BossOfRoundIsMage();

    /// Returns how many towers with the same template the bot wants, or 0 if the tower isn't in the deck.
    int Goal(const UnitTower& tower) const;
    int Count(const UnitTower& tower) const;
    int Upgrades(const UnitTower& tower) const; ///< -1 if the tower isn't in the deck.
    float GetAverageLayoutGoalCount() const;
    /// Returns whether every goal above 0 is met exactly, and the board is at least nearly full.
    bool IdealLayoutAchieved() const;

    /// Returns a tower's value for its side.
    float EvaluateTower(const UnitTower& tower) const;
    float EvaluateAdjacentTowers(const UnitTower& tower) const; ///< Includes the tower itself.
    static MergeStrategy GetMergeStrategy(const UnitTower* tower);
};

} // namespace TDCore
