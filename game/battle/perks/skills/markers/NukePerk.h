#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Gives each nuke a chance that its blast covers the whole path.
class NukePerk : public LevelPerk {
public:
    float triggerChance = 0.3f;

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
