#pragma once

#include "game/opponents/recordings/RecordedAction.h"

#include <array>

namespace TDCore {
class UnitTower;
}

/// Does to the opponent's board what a recording says. The recording is the truth: whatever has happened to the board
/// meanwhile, a node that a line names is as it was then.
class ReplayedBoard {
public:
    /// The opponent's tower in the place of a recorded node, or none. An action whose tower is missing does nothing.
    static TDCore::UnitTower* TowerOn(int recordedNode);

    void Play(const Recorded::Build& build);
    void Play(const Recorded::Delete& removal);
    static void Play(const Recorded::Merge& merge);
    static void Play(const Recorded::Refill& refill);
    static void Play(const Recorded::IncrementCombo&);
    static void Play(const Recorded::LaunchNuke& nuke);
    static void Play(const Recorded::WolfEffect& wolf);
    static void Play(const Recorded::VisualEffect& visual);
    static void Play(const Recorded::TimeTriggered& trigger);
    static void Play(const Recorded::BonusRsc& bonus);
    static void Play(const Recorded::PurchasePerk& upgrade);
    static void Play(const Recorded::LeylineState& leyline);
    static void Play(const Recorded::LeylineAttack& attack);
    static void Play(const Recorded::LeylineMarker& marker);
    static void Play(const Recorded::Remark&) {}
    static void Play(const Recorded::Unknown&) {}

private:
    /// How many towers the recorded board had on each node. For a moment there are two, since a successor is built
    /// before the old tower is deleted.
    std::array<int, Recorded::nodeCount> recordedTowers{};
};
