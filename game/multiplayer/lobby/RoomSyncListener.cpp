#include "game/multiplayer/lobby/RoomSyncListener.h"

#include "game/battle/match/GameController.h"
#include "game/core/utilities/WaitAtMost.h"
#include "game/multiplayer/RoomLink.h"
#include "game/multiplayer/lobby/PlayerProperties.h"
#include "services/realtime/RoomClient.h"

using services::realtime::RoomClient;

namespace {

const engine::Registered<RoomSyncListener> registeredRoomSyncListener;

const RemoteCall<&RoomSyncListener::SendPerkInfo> sendPerkInfo{"SendPerkInfo", From::Anyone};
const RemoteCall<&RoomSyncListener::PerkInfoReady> perkInfoReady{"PerkInfoReady", From::Anyone};
const RemoteCall<&RoomSyncListener::NotifyMasterReady> notifyMasterReady{"NotifyMasterReady", From::Master};
const RemoteCall<&RoomSyncListener::NotifyGuestReady> notifyGuestReady{"NotifyGuestReady", From::Anyone};

bool IsOtherPlayerThere() {
    const auto* other = RoomClient::Instance().OtherPlayer();
    return other != nullptr && !other->isInactive;
}

} // namespace

RoomSyncListener::RoomSyncListener() = default;
RoomSyncListener::~RoomSyncListener() = default;

void RoomSyncListener::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("RoomSyncTimeout", RoomSyncTimeout);
}

void RoomSyncListener::Listen() {
    link = std::make_unique<RoomLink>([](const RoomLink::Call& call) {
        for (const auto own : {sendPerkInfo.code, perkInfoReady.code, notifyMasterReady.code, notifyGuestReady.code})
            if (call.code == own) call.Run(); // ignores the calls of a match
    });
}

void RoomSyncListener::Cleanup() {
    StopRoutines();
    link.reset();
    masterReady = guestReady = ourPerksReady = otherPlayerPerksReady = false;
}

void RoomSyncListener::SyncRoomInformation(std::function<void()> success, std::function<void()> fail) {
    StartRoutine(Handshake(std::move(success), std::move(fail)));
}

engine::Routine RoomSyncListener::Handshake(std::function<void()> success, std::function<void()> fail) {
    sendPerkInfo.ToOthersBuffered(*this, PlayerProperties::SkillsOf(GameController::match.player));
    co_await WaitForBoth(&ourPerksReady, &otherPlayerPerksReady);

    if (ourPerksReady && otherPlayerPerksReady) {
        GameController::match.isHost = RoomClient::Instance().IsMaster();
        if (GameController::match.isHost) notifyMasterReady.ToAll(*this, true);
        else notifyGuestReady.ToAll(*this, true);
        co_await WaitForBoth(&masterReady, &guestReady);
    }
    const bool isAgreed = masterReady && guestReady && IsOtherPlayerThere();
    masterReady = guestReady = false;
    (isAgreed ? success : fail)();
}

engine::Routine RoomSyncListener::WaitForBoth(const bool* one, const bool* other) const {
    const auto isDecided = [one, other] { return (*one && *other) || !IsOtherPlayerThere(); };
    co_await WaitAtMost(GameController::IsWithStranger() ? strangersTimeout : RoomSyncTimeout, isDecided);
}

void RoomSyncListener::SendPerkInfo(const std::vector<int>& perks) {
    if (std::exchange(ourPerksReady, true)) return;
    PlayerProperties::SetSkills(GameController::match.opponent, perks);
    perkInfoReady.ToOthersBuffered(*this);
}

void RoomSyncListener::NotifyGuestReady(const Sender& sender, bool ready) {
    if (!sender.isMaster) guestReady = ready;
}
