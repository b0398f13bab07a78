#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Starscale towers wake at fewer stars.
class CometDecreasePerk : public LevelPerk {
public:
    int newActivation = 15;

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
