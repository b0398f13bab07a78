#pragma once

#include "engine/scene/Component.h"

/// The piece that closes the pass's ladder. In a season with a bank it explains the bank, or shows what it holds.
class BattlePassEnd : public engine::Component {
public:
    void SetActiveDisplay();
    /// Cheers for tiers beyond the last one that were reached since the player's last visit.
    void CollectBankParticle();
    /// Tapped in a season without a bank.
    engine::Event<> onBackToClaimable;

    void Describe(engine::Fields& f) override;

private:
    void PassEndClick();
};
