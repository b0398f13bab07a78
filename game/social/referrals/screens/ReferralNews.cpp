// Tells the player about links and referrals, anywhere in the menu.

#include "game/social/referrals/DynamicLinks.h"
#include "game/social/referrals/Referrals.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/Ticker.h"
#include "services/cloud/CloudApp.h"

namespace {

// The tags must keep the order of NbAddFriendStatus, because the status is the index. With seven
// tags, at() throws for an index above 6.
void TellOfLink(NbPhotonFriends::NbAddFriendStatus status, const std::string& name) {
    static constexpr std::array tags{"LinkRequestSent",  "LinkAlreadyFriend",   "LinkPendingRequest",
                                     "LinkCouldNotFind", "LinkCantAddYourself", "LinkUnknownError",
                                     "LinkNoConnection"};
    // Without a server, the real status is replaced by a hint that one is needed.
    const char* tag = services::CloudApp::IsLocalOnly() ? "LinkNeedsServer" : tags.at(static_cast<std::size_t>(status));
    Ticker::Show({tag, {TextStyles::UsernameInText(name)}}, 5);
}
const engine::PermanentSubscription hearsOfLinks(DynamicLinks::onAnswered, &TellOfLink);

int CountReferralChests() { return static_cast<int>(Referrals::CalculateUnclaimedReferrals().size()); }
// Listens to the same two events as FriendShareButtons, so the badge and the tab's count follow
// the same changes.
const BadgeSource referralChestsWait(NotifyOption::Referral, BadgeKind::Claim, &CountReferralChests,
                                     NbPhotonFriends::OnChanged, Referrals::onClaimed);

} // namespace
