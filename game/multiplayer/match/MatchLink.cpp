#include "game/multiplayer/match/MatchLink.h"

#include "game/battle/match/GameControl.h"

static constexpr double guestCallsPerSecond = 50, guestCallsAtOnce = 250;
static constexpr std::size_t mostWaiting = 1000;

MatchLink::MatchLink() : link([this](RoomLink::Call call) { Take(std::move(call)); }) {}

bool MatchLink::IsWithinAllowance() {
    const double now = engine::Time::Real();
    if (allowanceUsedUntil > now + guestCallsAtOnce / guestCallsPerSecond) return false;
    allowanceUsedUntil = std::max(allowanceUsedUntil, now) + 1 / guestCallsPerSecond;
    return true;
}

void MatchLink::Take(RoomLink::Call call) {
    if (awaited && (call.code != *awaited || !call.sender.isMaster)) return;
    awaited.reset();
    if (!call.sender.isMaster && !IsWithinAllowance()) return;
    if (waiting.size() < mostWaiting) waiting.push_back(std::move(call));
    Deliver();
}

void MatchLink::Deliver() {
    while (!waiting.empty() && TDCore::GameControl::IsReady()) {
        const RoomLink::Call call = std::move(waiting.front());
        waiting.pop_front();
        call.Run();
    }
}
