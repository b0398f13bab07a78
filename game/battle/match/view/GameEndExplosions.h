#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "game/battle/match/MatchResult.h"

namespace TDCore {

/// Blows up the board that has lost; in co-op both. Who gives up is spared the sight.
class GameEndExplosions : public engine::Component {
public:
    std::vector<engine::TemplateName> Explosions; ///< Variants, of which a setting chooses one.

    void OnCreate() override;
    void Describe(engine::Fields& f) override;

private:
    void OnGameOver(MatchResult result);
    void Explode(bool isPlayer, int variant);
};

} // namespace TDCore
