#pragma once

#include "game/multiplayer/RoomLink.h"
#include "services/realtime/limits/Allowance.h"

#include <deque>

/// The connection for a match's remote calls. It holds them back until this device's boards are ready, and keeps a
/// guest to what fingers can do.
///
/// The room service cuts off who sends too much, so the other player must not be able to make this one do so: what is
/// sent in answer to his calls has a small allowance of its own, and beyond that his calls wait.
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

    RoomLink link;
    std::deque<RoomLink::Call> waiting;
    std::optional<std::uint32_t> awaited;
    services::realtime::Allowance guestsCalls, answers;
};
