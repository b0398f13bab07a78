// The testers' way to the social screens that players don't meet.

#include "game/core/testers/Option.h"
#include "game/menu/shell/StandardUIController.h"
#include "game/persistence/record/UserData.h"
#include "game/social/friends/NbPhotonFriends.h"
#include "game/social/friends/screens/ChatSection.h"
#include "game/social/page/screens/SocialSubPage.h"
#include "game/social/scores/ScoreTracker.h"

namespace {

void OpenSocialSpares(const std::string& page) {
    engine::SceneObject& window = *StandardUIController::Instance()->OpenWindow("testers/social/Spares");
    const PublicProfile other{.PhotonUserId = "sample", .Nickname = "Orrin"};
    const FriendInvite invite{MatchType::Multiplayer, "QXZT", "eu"};
    const auto rows = window.GetComponentsInChildren<ChatSection>(true);
    rows.at(0)->Display({other, invite.ToMessage()});
    rows.at(1)->Display({UserData::Instance()->Pp(), FriendInvite::cancelMessage});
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
     "DeleteAllFriends",
     [] { NbPhotonFriends::Instance()->DeleteAllFriends(); },
     {.needs = &NbPhotonFriends::IsReady, .asks = "End every friendship and request?"}},
};
const testers::Option localScoreOption{"Social", "LocalScore", &localScoreToAdd, {.step = 10}};

} // namespace
