#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Starscale towers need fewer stars to wake up.
class CometDecreasePerk : public LevelPerk {
public:
    int newActivation = 15;

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
