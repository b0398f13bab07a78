#pragma once

#include "game/opponents/recordings/RecordedAction.h"

#include <array>

namespace TDCore {
class UnitTower;
}

/// Carries out a recording's actions on the other side's board. The recording takes precedence: a new tower replaces
/// whatever stands on its node.
class ReplayedBoard {
public:
    /// Returns the other side's tower on a recorded node, or nullptr. Actions do nothing if their tower is missing.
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
    /// How many towers the recorded board had on each node. This is briefly two, because the new tower is built before
    /// the old one is deleted.
    std::array<int, Recorded::nodeCount> recordedTowers{};
};
