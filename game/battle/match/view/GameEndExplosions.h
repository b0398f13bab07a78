#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "game/battle/match/MatchResult.h"

namespace TDCore {

/// Blows up the losing side's board. After a draw, the player's board blows up, and in co-op, both do. Players who
/// surrender a duel don't see it.
class GameEndExplosions : public engine::Component {
public:
    std::vector<engine::TemplateName> Explosions; ///< Variants. In duels, a setting chooses one of them.

    void OnCreate() override;
    void Describe(engine::Fields& f) override;

private:
    void OnGameOver(MatchResult result);
    void Explode(bool isPlayer, int variant);
};

} // namespace TDCore
