#pragma once

#include "engine/scene/Component.h"

/// The last element of the pass's track. In a season with a bonus bank, which gives coins for further tiers, it
/// explains the bank and, to players with the pass, shows the coins.
class BattlePassEnd : public engine::Component {
public:
    void SetActiveDisplay();
    /// Celebrates tiers beyond the last one that were reached since the player's last visit.
    void CollectBankParticle();
    /// Raised when the player taps this element in a season without a bank.
    engine::Event<> onBackToClaimable;

    void Describe(engine::Fields& f) override;

private:
    void PassEndClick();
};
