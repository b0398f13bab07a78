#include "game/multiplayer/lobby/FriendInvite.h"

#include "engine/core/Text.h"
#include "game/battle/match/GameController.h"
#include "game/multiplayer/lobby/CloudRegion.h"
#include "game/multiplayer/lobby/CustomMatchBackend.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/menu/shell/StandardUIController.h"

using Error = CustomMatchBackend::CustomMatchError;

static void Toast(Error error) { ToasterManager::Toast(CustomMatchBackend::GetToastMessage(error, true)); }

static std::string OwnRegion() { return CloudRegion::GetPunRegionName(UserData::Instance()->LastConnectedRegion()); }

std::string FriendInvite::ToMessage() const {
    return fmt::format("{},{},{}", engine::NameOf(matchType), roomCode, region);
}

std::optional<FriendInvite> FriendInvite::FromMessage(std::string_view message) {
    const auto fields = engine::text::Split(message, ',');
    if (fields.size() < 3 || fields[1].size() != CustomMatchBackend::codeLength) return std::nullopt;
    for (const MatchType type : {MatchType::Multiplayer, MatchType::MultiplayerCoop})
        if (fields[0] == engine::NameOf(type))
            return FriendInvite{type, std::string(fields[1]), CloudRegion::GetPunRegionName(fields[2])};
    return std::nullopt;
}

std::optional<FriendInvite> FriendInvite::GetLatestInvite(std::span<const std::string> messages, MatchType type) {
    for (const std::string& message : messages | std::views::reverse) {
        if (message == cancelMessage) break;
        if (auto invite = FromMessage(message); invite && invite->matchType == type) return invite;
    }
    return std::nullopt;
}

void FriendInvite::Create(MatchType type, std::function<void(const FriendInvite&)> send, const Guest& guest) {
    const auto onCreated = [type, send](const std::string& code) { send({type, code, OwnRegion()}); };
    CustomMatchBackend::CreatePhotonRoom({type, true, onCreated, Toast, guest.id, guest.name});
}

void FriendInvite::Accept(std::function<void()> onUsed) const {
    if (region == OwnRegion()) return Join(onUsed);
    if (!CloudRegion::IsKnown(region)) { // as his preference, it would lead the player nowhere
        Toast(Error::RoomNotFound);
        return onUsed();
    }
    const auto change = [invite = *this, onUsed] {
        NbPhotonManager::ChangeRegion(invite.region);
        ToasterManager::Toast("txtSwitchingRegions");
        invite.Join(onUsed);
    };
    StandardUIController::ShowGenericPopup(
        {.title = "txtRegionChangeTitle",
         .messages = {{LocText("txtRegionChangeMsg", {CloudRegion::GetNameForRegionCode(region).Get()})}},
         .okText = "txtYes",
         .cancelText = "txtNo",
         .onOk = change,
         .onCancel = [] { ToasterManager::Toast("txtCancelledRegionChange"); }});
}

void FriendInvite::Join(std::function<void()> onUsed) const {
    const auto onFailure = [onUsed](Error error) {
        Toast(error);
        onUsed();
    };
    CustomMatchBackend::JoinRoom(roomCode, {matchType, true, [onUsed](const std::string&) { onUsed(); }, onFailure});
}
