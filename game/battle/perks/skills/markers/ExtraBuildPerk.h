#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Gives each `BuildEffect` a chance to add a second tower.
class ExtraBuildPerk : public LevelPerk {
public:
    float triggerChance = 0.2f;

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
