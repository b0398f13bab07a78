#pragma once

#include "game/battle/board/TowerIDs.h"

#include <span>
#include <vector>

namespace TDCore {

class UnitCreep;
class UnitTower;

/// What the heuristic bot sees when it thinks, and how worried it is.
class ObservationState {
public:
    static constexpr float MIN_THRESH = -10000, MAX_THRESH = 10000; ///< As the value of a move: never, and at once.
    static constexpr float SlightlyPanicThresh = 0.39f, SuperPanicThresh = 0.69f;
    static constexpr int CreepCountCap = 8; ///< So many creeps are a crowd.
    static constexpr int fullBoard = 15;

    explicit ObservationState(bool isPlayer);
    void UpdateObservation();

    const bool isPlayer;
    float PanicScore = 0; ///< From about 0 to 1.5.
    float AverageCreepHp = 100;
    int NofBuildsAvailable = 0; ///< Towers that its hammers buy, the one that they only begin to pay included.
    std::vector<const UnitCreep*> AiCreeps;
    bool IsBossPhase = false;

    std::span<UnitTower* const> Towers(bool side) const;
    int TowerCount() const { return static_cast<int>(Towers(isPlayer).size()); }
    int Count(TowerIDs::TowerID kind, bool side) const;
    int Count(const UnitTower& like) const;
    /// How many kinds of tower its rival has.
    int GetBoardVariety() const;

    struct Card {
        const UnitTower* tower;
        float ranking; ///< Its damage against the deck's best; `MIN_THRESH` for what isn't there to deal any.
        bool DealsDamage() const { return ranking >= 0; }
    };
    std::vector<Card> AiDecks;
    /// How many cards of the deck rank above this one.
    int RankOf(const Card& card) const;
    const UnitTower* FindCard(TowerIDs::TowerID kind) const;

private:
    float EvaluatePanicScore() const;
    float DpsRatioScore() const;
};

} // namespace TDCore
