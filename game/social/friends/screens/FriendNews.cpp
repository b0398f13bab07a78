#include "game/social/friends/screens/FriendNews.h"

#include "engine/text/Markup.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/Ticker.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/push/PushMessages.h"

namespace {

std::set<std::string> seenFriendNews; ///< Ids of players whose request or invitation was seen, but not answered.
engine::Event<> onFriendNewsSeen;

std::set<std::string> WaitingPlayers() {
    std::set<std::string> ids;
    if (!NbPhotonFriends::Available()) return ids;
    for (const NbFriendInfo& info : NbPhotonFriends::Instance()->Everybody())
        if (info.AwaitsAnswer()) ids.insert(info.PhotonId());
    return ids;
}

int CountFriendNews() { return static_cast<int>(WaitingPlayers().size() - seenFriendNews.size()); }

/// Forgets players who no longer wait for an answer, so that the badge lights up for their next invitation.
void ForgetAnsweredNews() {
    std::erase_if(seenFriendNews,
                  [waiting = WaitingPlayers()](const std::string& id) { return !waiting.contains(id); });
}

/// Returns whether the title is one of the game's own texts, because a modified game could send anything.
bool IsFromAGame(std::string_view title) {
    constexpr std::size_t longestName = 20;
    for (const LocalizedLanguage& language : LocalizationManager::Languages()) {
        for (const char* tag :
             {"SentFriendRequestTitle", "AcceptFriendRequestTitle", "MatchInvitePVP", "MatchInviteCoop"}) {
            const std::string text = LocalizationManager::GetTextInLanguage(tag, language.languageCode);
            const std::size_t name = text.find("{0}");
            if (name == text.npos) continue;
            const std::string before = text.substr(0, name), after = text.substr(name + 3);
            const std::size_t most = before.size() + longestName + after.size();
            if (title.starts_with(before) && title.ends_with(after) && title.size() <= most) return true;
        }
    }
    return false;
}

/// Ignores messages that arrived while the player was away or in a match.
void AnnounceFriend(const services::PushMessages::Message& message) {
    if (!message.hasWaited && StandardUIController::MainMenuActive() && IsFromAGame(message.title))
        Ticker::Show(LocText::Final(engine::Markup::Escape(message.title)), 5);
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
