#pragma once

#include "game/battle/match/flow/SideDriver.h"
#include "game/opponents/heuristic/ObservationState.h"

namespace TDCore {

/// The bot that estimates damage. Every few seconds it evaluates merges, a purchase and the upgrades of its best
/// cards, and makes the move that adds most. If none adds anything, it saves, unless its board is full. It pays the
/// same prices as a player.
class HeuristicAIManager : public SideDriver {
public:
    static constexpr double ActionInterval = 2;
    static constexpr double NukeCD = 3.6; ///< Seconds that it waits after a nuke, to see what is left.
    static constexpr int TopNRankToUpgrade = 3;

    struct Candidate {
        float value;
        std::function<void()> DoAction;
        bool firesNuke = false;
    };
    /// Returns merges, then the purchase, then upgrades. If several have the highest value, the first one is chosen.
    static std::vector<Candidate> ListAvailableActions(const ObservationState& seen);

    /// Returns what the bot saw when it last made a decision. Unset until the bot starts to play.
    const std::optional<ObservationState>& Observation() const { return seen; }

private:
    void Play() override;
    void RefillTowers();

    std::optional<ObservationState> seen;
    double nextCycle = 0;
};

} // namespace TDCore
