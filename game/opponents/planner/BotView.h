#pragma once

#include "game/opponents/planner/Strategies.h"

#include <map>
#include <span>
#include <string>
#include <vector>

namespace TDCore {

class UnitTower;

/// What a bot aims at and remembers, and what it sees on the board that it plays. Looking changes nothing.
class BotView {
public:
    static constexpr int fullBoard = 15;

    bool isPlayer = false;
    std::map<int, int> layoutGoals;      ///< How many towers of each template it wants to keep.
    float mergeGoalWeight = 0.5f;        ///< The layout's share in a merge's worth; the rest is the towers' level.
    float upgradeGoalWeight = 0.5f;      ///< Its share in an upgrade's worth; the rest is how many towers gain.
    std::string nextBossTitle;           ///< In lower case.
    bool wasPlayingFromCassette = false; ///< It has taken over a board that wasn't built for its goals.
    double lastNukeTime = -1;
    bool refillsHappening = false;

    std::span<UnitTower* const> Towers() const;
    std::span<const UnitTower* const> Deck() const;
    int Hammers() const;
    int TowerPrice() const;
    /// What the first creep on its road has still to walk.
    float DistanceLeft() const { return DistanceLeft(isPlayer); }
    static float DistanceLeft(bool isPlayer);
    bool NextBossIs(std::string_view word) const { return nextBossTitle.find(word) != std::string::npos; }
    static bool IsBossWave();
    static bool BossOfRoundIsMage();

    // Of a tower's template.
    int Goal(const UnitTower& tower) const; ///< 0 outside the deck.
    int Count(const UnitTower& tower) const;
    int Upgrades(const UnitTower& tower) const; ///< -1 outside the deck.
    float GetAverageLayoutGoalCount() const;
    /// Every goal above 0 is met exactly, on a board that is nearly full or is meant to be.
    bool IdealLayoutAchieved() const;

    /// What a tower is worth to its side.
    float EvaluateTower(const UnitTower& tower) const;
    float EvaluateAdjacentTowers(const UnitTower& tower) const; ///< Itself among them.
    static MergeStrategy GetMergeStrategy(const UnitTower* tower);
};

} // namespace TDCore
