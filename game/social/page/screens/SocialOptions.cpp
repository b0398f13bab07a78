// The testers' options for social features. They also open screens that players never see.

#include "game/core/testers/Option.h"
#include "game/persistence/record/UserData.h"
#include "game/social/friends/NbPhotonFriends.h"
#include "game/social/friends/screens/ChatSection.h"
#include "game/social/leaderboards/LeaderboardController.h"
#include "game/social/page/screens/SocialPageController.h"
#include "game/social/page/screens/SocialSubPage.h"
#include "game/social/scores/ScoreTracker.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void OpenSocialSpares(const std::string& page) {
    engine::SceneObject& window = *StandardUIController::Instance()->OpenWindow("testers/social/Spares");
    const PublicProfile other{.PhotonUserId = "sample", .Nickname = "Orrin"};
    const FriendInvite invite{MatchType::Multiplayer, "QXZT", "eu"};
    const auto rows = window.GetComponentsInChildren<ChatSection>(true);
    ChatSection &received = *rows.at(0), &sent = *rows.at(1);
    received.Display({other, invite.ToMessage()});
    sent.Display({UserData::Instance()->Pp(), FriendInvite::cancelMessage});
    const auto follow = [](ChatSection& row, bool showsReceived) {
        NbChatClient::OnNewChatMessage.Subscribe(
            &row, [&row, showsReceived](const std::string& friendId, const NbMessage& message) {
                if ((message.sender.PhotonUserId == friendId) == showsReceived) row.Display(message);
            });
    };
    follow(received, true);
    follow(sent, false);
    window.GetComponent<SocialSubPage>()->ShowPage(page);
}

int localScoreToAdd = 100;

const testers::Details opensInMenu{.needs = &StandardUIController::MainMenuActive, .closes = true};
const testers::Action socialActions[] = {
    {"Social", "ShowSocialSubPage", [] { OpenSocialSpares({}); }, opensInMenu},
    {"Social", "ShowReferralController", [] { OpenSocialSpares("Referrals"); }, opensInMenu},
    {"Social", "ShowLocalScores", [] { OpenSocialSpares("Scores"); }, opensInMenu},
    {"Social", "ShowChatRow", [] { OpenSocialSpares("Chat"); }, opensInMenu},
    {"Social",
     "AddLocalScore",
     [] { ScoreTracker::Instance()->AddScore(localScoreToAdd); },
     {.needs = &UserData::FinishedLoading}},
    {"Social",
     "RemoveLeaderboardEntry",
     [] { LeaderboardController::Instance()->RemoveScore(UserData::Instance()->GetLeaderboardUID()); },
     {.needs = &UserData::FinishedLoading}},
    {"Social",
     "DeleteAllFriends",
     [] { NbPhotonFriends::Instance()->DeleteAllFriends(); },
     {.needs = &NbPhotonFriends::IsReady, .asks = "End every friendship and request?"}},
};
const testers::Option localScoreOption{"Social", "LocalScore", &localScoreToAdd, {.step = 10}};
const testers::Option guildOption{"Social", "ShowGuildTab", &SocialPageController::ShowsGuild,
                                  &SocialPageController::ShowGuild};

} // namespace
