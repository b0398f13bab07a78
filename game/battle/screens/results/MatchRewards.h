#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

class RewardTile;

/// Counts out what the settlement has given and taken, one thing after the other.
class MatchRewards : public engine::Component {
public:
    /// Shown again, each amount counts on to what it is now.
    void Show();

    void Describe(engine::Fields& f) override;

private:
    engine::Routine CountOut();

    engine::Ref<RewardTile> trophies, streak, coins, gems, chest, tickets;
    engine::Ref<engine::SceneObject> flyingTrophies;
    engine::RoutineHandle counting;
};

} // namespace TDCore
