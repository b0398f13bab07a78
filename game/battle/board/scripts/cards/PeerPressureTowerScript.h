#pragma once

#include "game/battle/board/scripts/AbstractTowerScript.h"

namespace TDCore {

/// Thinks for a while, and then turns into the card that stands most often on its board. What it has become goes on
/// following the crowd, and doesn't count as part of it.
class PeerPressureTowerScript : public AbstractTowerScript {
public:
    float secondsLeft = 0; ///< Of thinking.

    void OnAwake() override;
    void OnInit() override { secondsLeft = startupTime = CustomStat(); }
    void OnStep() override;
    void OnBuffsGiven() override;

private:
    bool HasConverted() const;
    void CheckPeerPressure(UnitTower& other);
    /// Of cards that are level, the one that got there first.
    const UnitTower& FindLeader() const;

    float startupTime = 0;
    bool mustLook = true;
};

} // namespace TDCore
