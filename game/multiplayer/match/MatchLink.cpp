#include "game/multiplayer/match/MatchLink.h"

#include "game/battle/match/GameControl.h"
#include "services/realtime/RoomClient.h"
#include "services/realtime/rooms/Prices.h"

using services::realtime::Allowance;
using services::realtime::RoomClient;
using services::realtime::Prices::clientAllowance;

static constexpr Allowance::Rate guestsCallRate{.perSecond = 50, .atOnce = 250};
/// A quarter of what a client may send: urgent messages can be sent twice, and the match itself needs its share.
static constexpr Allowance::Rate answerRate{clientAllowance.perSecond / 4, clientAllowance.atOnce / 4};
static constexpr std::size_t maxWaiting = 1000;

MatchLink::MatchLink()
    : link([this](RoomLink::Call call) { Take(std::move(call)); }), guestsCalls(guestsCallRate), answers(answerRate) {}

void MatchLink::Take(RoomLink::Call call) {
    if (awaited && (call.code != *awaited || !call.sender.isMaster)) return;
    awaited.reset();
    if (!call.sender.isMaster) {
        if (guestsCalls.IsOverdrawn(engine::Time::Real())) return;
        guestsCalls.Spend(1, engine::Time::Real());
    }
    if (waiting.size() < maxWaiting || call.sender.isLocal) waiting.push_back(std::move(call));
    Deliver();
}

void MatchLink::Deliver() {
    const double now = engine::Time::Real();
    const auto mayRun = [&](const RoomLink::Call& call) { return call.sender.isLocal || !answers.IsOverdrawn(now); };
    while (TDCore::GameControl::IsReady()) {
        const auto next = std::ranges::find_if(waiting, mayRun);
        if (next == waiting.end()) return;
        const RoomLink::Call call = std::move(*next);
        waiting.erase(next);
        const double spentBefore = RoomClient::Instance().Spent();
        call.Run();
        if (!call.sender.isLocal) answers.Spend(RoomClient::Instance().Spent() - spentBefore, now);
    }
}
