#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Now and then a merge of builders gives a second tower. `BuildEffect` asks for it.
class ExtraBuildPerk : public LevelPerk {
public:
    float triggerChance = 0.2f;

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
