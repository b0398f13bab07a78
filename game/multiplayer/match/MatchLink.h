#pragma once

#include "game/multiplayer/RoomLink.h"
#include "services/realtime/limits/Allowance.h"

#include <deque>

/// The connection for a match's remote calls. It holds calls back until this device's boards are ready, and limits a
/// guest to the number of calls that a person can cause by tapping.
///
/// The room service disconnects clients that send too much, and the other player must not be able to cause that. So
/// what this device sends in response to their calls has a small allowance. When it is used up, their calls wait.
class MatchLink {
public:
    MatchLink();

    /// Runs the waiting calls if the match is ready, as far as the allowance lasts.
    void Deliver();
    /// Call this after this device has been away. Until `call` arrives, drops all other calls, because they refer to a
    /// match state that this device doesn't have.
    void DropCallsUntil(const AnyRemoteCall& call) { awaited = call.code; }
    void DropNoCalls() { awaited.reset(); }

private:
    void Take(RoomLink::Call call);

    RoomLink link;
    std::deque<RoomLink::Call> waiting;
    std::optional<std::uint32_t> awaited;
    services::realtime::Allowance guestsCalls, answers;
};
