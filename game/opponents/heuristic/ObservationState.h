#pragma once

#include "game/battle/board/TowerIDs.h"

#include <span>
#include <vector>

namespace TDCore {

class UnitCreep;
class UnitTower;

/// What the heuristic bot sees when it makes a decision, and how worried it is.
class ObservationState {
public:
    /// The value of a move that the bot should never make, and of one that it should make at once.
    static constexpr float MIN_THRESH = -10000, MAX_THRESH = 10000;
    static constexpr float SlightlyPanicThresh = 0.39f, SuperPanicThresh = 0.69f;
    static constexpr int CreepCountCap = 8; ///< From this number of creeps on, the bot is worried.
    static constexpr int fullBoard = 15;

    explicit ObservationState(bool isPlayer);
    void UpdateObservation();

    const bool isPlayer;
    float PanicScore = 0; ///< Ranges from 0 to 1.75.
    float AverageCreepHp = 100;
    int NofBuildsAvailable = 0; ///< How many towers the bot can buy. The last one may be too expensive.
    std::vector<const UnitCreep*> AiCreeps;
    bool IsBossPhase = false;

    std::span<UnitTower* const> Towers(bool side) const;
    int TowerCount() const { return static_cast<int>(Towers(isPlayer).size()); }
    int Count(TowerIDs::TowerID kind, bool side) const;
    int Count(const UnitTower& like) const;
    /// Returns how many kinds of tower the other side has.
    int GetBoardVariety() const;

    struct Card {
        const UnitTower* tower;
        float ranking; ///< Damage relative to the deck's best card. `MIN_THRESH` if it isn't meant to do damage.
        bool DealsDamage() const { return ranking >= 0; }
    };
    std::vector<Card> AiDecks;
    /// Returns how many cards of the deck rank above this one.
    int RankOf(const Card& card) const;
    const UnitTower* FindCard(TowerIDs::TowerID kind) const;

private:
    float EvaluatePanicScore() const;
    float DpsRatioScore() const;
};

} // namespace TDCore
