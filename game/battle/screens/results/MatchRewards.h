#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

class RewardTile;

/// Shows what the player has won and lost in the match, one item after the other.
class MatchRewards : public engine::Component {
public:
    /// If called again, each amount counts from its last value to the current one.
    void Show();

    void Describe(engine::Fields& f) override;

private:
    engine::Routine CountOut();

    engine::Ref<RewardTile> trophies, streak, coins, gems, chest, tickets;
    engine::Ref<engine::SceneObject> flyingTrophies;
    engine::RoutineHandle counting;
};

} // namespace TDCore
