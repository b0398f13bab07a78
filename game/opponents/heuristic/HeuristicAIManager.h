#pragma once

#include "game/battle/match/flow/SideDriver.h"
#include "game/opponents/heuristic/ObservationState.h"

namespace TDCore {

/// The bot that counts damage: every two seconds it weighs each merge, a purchase and the upgrades of its best cards,
/// and makes the move that adds most. When none adds anything it saves. It pays what a player pays.
class HeuristicAIManager : public SideDriver {
public:
    static constexpr double ActionInterval = 2;
    static constexpr double NukeCD = 3.6; ///< After a nuke it waits to see what is left.
    static constexpr int TopNRankToUpgrade = 3;

    struct Candidate {
        float value;
        std::function<void()> DoAction;
        bool firesNuke = false;
    };
    /// Merges, then the purchase, then upgrades. Of equal values the first is taken.
    static std::vector<Candidate> ListAvailableActions(const ObservationState& seen);

    /// What it saw when it last thought; none before that.
    const std::optional<ObservationState>& Observation() const { return seen; }

private:
    void Play() override;
    void RefillTowers();

    std::optional<ObservationState> seen;
    double nextCycle = 0;
};

} // namespace TDCore
