#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Gives each merge of builders a chance to add a second tower. `BuildEffect` checks for this skill.
class ExtraBuildPerk : public LevelPerk {
public:
    float triggerChance = 0.2f;

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
