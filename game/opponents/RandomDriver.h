#pragma once

#include "game/battle/match/flow/SideDriver.h"

/// Plays without a plan: buys towers while there is room, merges any pair when there is none, and sometimes upgrades.
class RandomDriver : public TDCore::SideDriver {
public:
    float secondsPerMove = 0.5f;
    float upgradeChance = 0.1f;
    /// Whether its pauses vary like a person's, and can be shorter for its first towers.
    bool isUneven = false;

    void Describe(engine::Fields& f) override;

protected:
    void Play() override;

private:
    void MergeAnyPair();

    engine::Timer timer;
    float pace = 1; ///< Multiplies `secondsPerMove` for the next move.
};
