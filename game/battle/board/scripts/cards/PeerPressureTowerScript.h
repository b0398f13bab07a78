#pragma once

#include "game/battle/board/scripts/AbstractTowerScript.h"

namespace TDCore {

/// Waits for a while, and then turns into the most frequent card on its board. The converted tower continues to follow
/// the majority, and isn't counted itself.
class PeerPressureTowerScript : public AbstractTowerScript {
public:
    float secondsLeft = 0; ///< Seconds until the tower can convert.

    void OnAwake() override;
    void OnInit() override { secondsLeft = startupTime = CustomStat(); }
    void OnStep() override;
    void OnBuffsGiven() override;

private:
    bool HasConverted() const;
    void CheckPeerPressure(UnitTower& other);
    /// Returns a tower of the most frequent card, or this tower if there is none. In a tie, the card that reached that
    /// number first wins.
    const UnitTower& FindLeader() const;

    float startupTime = 0;
    bool mustLook = true;
};

} // namespace TDCore
