#include "game/social/friends/screens/FriendNews.h"

#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"
#include "game/core/settings/Deployment.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/Ticker.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/push/PushMessages.h"

namespace {

std::set<std::string> seenFriendNews; ///< Of the players who wait for an answer.
engine::Event<> onFriendNewsSeen;

std::set<std::string> WaitingPlayers() {
    std::set<std::string> ids;
    if (!NbPhotonFriends::Available()) return ids;
    for (const NbFriendInfo& info : NbPhotonFriends::Instance()->Everybody())
        if (info.AwaitsAnswer()) ids.insert(info.PhotonId());
    return ids;
}

int CountFriendNews() { return static_cast<int>(WaitingPlayers().size() - seenFriendNews.size()); }

/// So that the same player's next invitation is news again.
void ForgetAnsweredNews() {
    std::erase_if(seenFriendNews,
                  [waiting = WaitingPlayers()](const std::string& id) { return !waiting.contains(id); });
}

/// What came while he was away or in a match is left to the badge.
void AnnounceFriend(const services::PushMessages::Message& message) {
    constexpr std::size_t longestTitle = 100;
    if (message.hasWaited || message.title.empty() || message.from == Deployment::Text("push/backendChannel") ||
        !StandardUIController::MainMenuActive())
        return;
    const std::u32string title = engine::unicode::Decode(message.title).substr(0, longestTitle);
    Ticker::Show(LocText::Final(engine::Markup::Escape(engine::unicode::Encode(title))), 5);
}

const bool hearsOfFriends = [] {
    NbPhotonFriends::OnChanged.Subscribe(&ForgetAnsweredNews);
    services::PushMessages::Instance().onMessage.Subscribe(&AnnounceFriend);
    return true;
}();

const BadgeSource friendsWait(NotifyOption::Friends, BadgeKind::News, &CountFriendNews, NbPhotonFriends::OnChanged,
                              onFriendNewsSeen);

} // namespace

LocText FriendNews::TextOf(NbPhotonFriends::NbAddFriendStatus status, const std::string& nickname) {
    static constexpr std::array tags{"FriendSuccess",  "FriendAlreadyFriend", "FriendAlreadyPending",  "FriendNotExist",
                                     "FriendYourself", "FriendUnknown",       "txtFriendsNoConnection"};
    return {tags.at(static_cast<std::size_t>(status)), {TextStyles::UsernameInText(nickname)}};
}

void FriendNews::MarkAsSeen() {
    seenFriendNews = WaitingPlayers();
    onFriendNewsSeen();
}
