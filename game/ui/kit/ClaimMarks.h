#pragma once

#include "engine/scene/Component.h"

enum class ClaimState {
    Ahead,     ///< Not reached yet.
    Next,      ///< The reward that the player is working towards.
    Claimable, ///< A tap claims it.
    Claimed,
    Locked ///< Out of reach regardless of progress, like the paid lane of a pass that the player hasn't bought.
};

/// Shows the state of a "rewards/RewardTile" with the tile's face and the marks on it, which it finds by name.
class ClaimMarks : public engine::Component {
public:
    void Show(ClaimState newState);
    /// Gives the tile a golden rim. A claimable tile is golden anyway.
    void SetPremium(bool premium);
    ClaimState State() const { return state; }

    void Describe(engine::Fields& f) override;
    void OnCreate() override { Show(state); }

private:
    ClaimState state = ClaimState::Ahead;
    bool isPremium = false;
};
