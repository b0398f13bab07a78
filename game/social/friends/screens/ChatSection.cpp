#include "game/social/friends/screens/ChatSection.h"

#include "game/multiplayer/lobby/FriendInvite.h"
#include "game/persistence/record/UserData.h"
#include "game/social/friends/NbMessage.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<ChatSection> registeredChatSection;

void ChatSection::Display(const NbMessage& message) {
    const bool isOwn = message.sender.PhotonUserId == UserData::Instance()->PhotonUserID();
    const Parts parts(*object);
    parts["Own"].SetActive(isOwn);
    parts["Other"].SetActive(!isOwn);
    const Parts bubble(*object, isOwn ? "Own" : "Other");
    bubble.Get<LocalizedTMPro>("Name").SetPlainText(message.sender.Nickname);
    bubble.Get<LocalizedTMPro>("Text").SetPlainText(message.message);
    bubble["InviteHighlight"].SetActive(FriendInvite::FromMessage(message.message).has_value());
}
