#pragma once

#include "game/battle/match/flow/SideDriver.h"

/// Plays without a plan: buys while there is room, merges any pair when there is none, and now and then upgrades. The
/// weakest opponent, and the one that tries things that no player would.
class RandomDriver : public TDCore::SideDriver {
public:
    float secondsPerMove = 0.5f;
    float upgradeChance = 0.1f;
    /// Its pauses vary as a person's do, and it hurries with its first towers.
    bool isUneven = false;

    void Describe(engine::Fields& f) override;

protected:
    void Play() override;

private:
    void MergeAnyPair();

    engine::Timer timer;
    float pace = 1; ///< Times `secondsPerMove`, for the next one.
};
