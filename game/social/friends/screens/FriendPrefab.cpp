#include "game/social/friends/screens/FriendPrefab.h"

#include "engine/text/Look.h"
#include "game/social/friends/screens/FriendMatches.h"
#include "game/social/friends/screens/FriendPopup.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/kit/PlayerRow.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<FriendPrefab> registeredFriendPrefab;

void FriendPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("ShowPopup", this, &FriendPrefab::ShowPopup).Method("JoinMode", this, &FriendPrefab::JoinMode);
    f.Method("Accept", this, &FriendPrefab::Accept);
}

void FriendPrefab::Display(const NbFriendInfo& info) {
    if (shown == info) return;
    if (shown && shown->PhotonId() != info.PhotonId()) playerChangedAt = engine::Time::Real();
    shown = info;
    object->name = "Row of " + info.Profile.Nickname;
    GetComponent<PlayerRow>()->Show({.name = info.Profile.Nickname,
                                     .avatar = info.Profile.AvatarId,
                                     .detail = info.GetAddStatusText(),
                                     .score = info.Profile.Trophies,
                                     .isOnline = info.IsFriend() ? std::optional(info.isOnline) : std::nullopt});
    const Parts parts(*object);
    if (!info.IsFriend()) {
        parts.Picture("Avatar/Picture", engine::Picture(silhouette));
        parts.Text("Score/Amount", LocText::Final("???"));
    }
    parts.Get<LocalizedTMPro>("Who/Detail").color = engine::Look::ColorNamed(info.isOnline         ? "successLight"
                                                                             : info.AwaitsAnswer() ? "accentLight"
                                                                                                   : "textSoft");
    parts["Avatar/News"].SetActive(info.AwaitsAnswer());
    parts["Actions"].SetActive(info.AwaitsAnswer());
    parts["Actions/Accept"].SetActive(!info.HasInvite());
    parts["Actions/Join"].SetActive(info.HasInvite());
    parts.Text("Actions/Join/Label", info.hasPvPInvite ? "txtJoinDuel" : "txtJoinCoop");
}

void FriendPrefab::ShowPopup() { FriendPopup::ShowPopupFor(shown.value().PhotonId()); }

void FriendPrefab::Accept() {
    // If the row has only just moved to another player, the tap was meant for the one that it showed before.
    constexpr double secondsToAim = 0.3;
    if (engine::Time::Real() < playerChangedAt + secondsToAim) return;
    if (std::exchange(isAccepting, true)) return;
    FriendPopup::Accept(shown.value(), [row = engine::Ref(this)] {
        if (row) row->isAccepting = false;
    });
}

void FriendPrefab::JoinMode() {
    const MatchType type = shown.value().hasPvPInvite ? MatchType::Multiplayer : MatchType::MultiplayerCoop;
    FriendMatches::JoinModeFromFriendInvite(shown->PhotonId(), type);
}
