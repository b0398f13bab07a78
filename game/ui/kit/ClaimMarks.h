#pragma once

#include "engine/scene/Component.h"

enum class ClaimState {
    Ahead,     ///< Not reached yet.
    Next,      ///< The one that the player is working towards.
    Claimable, ///< A tap takes it.
    Claimed,
    Locked ///< Out of reach however far he gets, like the paid lane of a pass that he hasn't bought.
};

/// How a "rewards/RewardTile" shows its state: its face and the marks on it, which it finds by their names.
class ClaimMarks : public engine::Component {
public:
    void Show(ClaimState newState);
    /// A rim of gold, in every state.
    void SetPremium(bool premium);
    ClaimState State() const { return state; }

    void Describe(engine::Fields& f) override;
    void OnCreate() override { Show(state); }

private:
    ClaimState state = ClaimState::Ahead;
    bool isPremium = false;
};
