#pragma once

#include "game/multiplayer/RoomLink.h"

#include <deque>

/// The road of a match's remote calls. It holds them back until this device's boards are ready, and keeps a guest to
/// what fingers can do: each of his calls may make the master send one, and who sends too much is cut off.
class MatchLink {
public:
    MatchLink();

    /// Runs what has waited, if it can by now.
    void Deliver();
    /// This device has been away: until this call comes, all that arrives is about a match that it doesn't have.
    void DropCallsUntil(const AnyRemoteCall& call) { awaited = call.code; }
    void DropNoCalls() { awaited.reset(); }

private:
    void Take(RoomLink::Call call);
    bool IsWithinAllowance();

    RoomLink link;
    std::deque<RoomLink::Call> waiting;
    std::optional<std::uint32_t> awaited;
    double allowanceUsedUntil = 0;
};
