/*
 * Counts taps in a stored number and trades them for a reward. The methods that change the number
 * end in UpdateReferralProgress, which reads it again for the bar, label, claim button and badge,
 * so these agree with each other.
 */
#include "game/social/referrals/screens/ReferralController.h"

#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/rewards/SimpleRewardPrefab.h"

static const engine::Registered<ReferralController> registeredReferralController;

static constexpr const char* referredFriendsKey = "ReferredFriends";

void ReferralController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("referralReward", referralReward)("minimumReferrals", minimumReferrals);
    f.Method("EmailReferral", this, &ReferralController::EmailReferral);
    f.Method("TextReferral", this, &ReferralController::TextReferral);
    f.Method("ShareReferral", this, &ReferralController::ShareReferral);
    f.Method("ClaimReferralReward", this, &ReferralController::ClaimReferralReward);
}

int ReferralController::ReferredFriends() { return NbPrefs::GetInt(referredFriendsKey); }

void ReferralController::Refer(const char* toast) {
    ToasterManager::Toast(toast);
    TestIncrementReferredFriends();
}

void ReferralController::TestIncrementReferredFriends() {
    NbPrefs::SetInt(referredFriendsKey, ReferredFriends() + 1);
    UpdateReferralProgress();
}

void ReferralController::ClaimReferralReward() {
    // The claim button is hidden below the minimum, but the method can also be called directly, so
    // the count is checked here too.
    if (ReferredFriends() < minimumReferrals) return;
    // The count drops only if the request is accepted, and by the minimum instead of to zero: with
    // a minimum of 2, a count of 3 leaves 1.
    if (UserData::Instance()->RequestReferralReward(referralReward))
        NbPrefs::SetInt(referredFriendsKey, ReferredFriends() - minimumReferrals);
    UpdateReferralProgress();
}

void ReferralController::UpdateReferralProgress() {
    const Parts parts(*object);
    // The arena is stored in the member, not in a copy, so ClaimReferralReward later asks for the
    // same reward that is displayed here.
    referralReward.rewardArena = UserData::Instance()->Arena();
    parts.Get<SimpleRewardPrefab>("Reward").SetRewardDisplay(referralReward, false, false, -1);
    parts.Bar("Progress", ReferredFriends(), minimumReferrals);
    // The count can exceed the minimum, as in "2/1".
    parts.Text("Progress/Label", LocText::Final(fmt::format("{}/{}", ReferredFriends(), minimumReferrals)));
    const bool isReady = ReferredFriends() >= minimumReferrals;
    parts["Claim"].SetActive(isReady);
    NotifiableBase::SetNotification(NotifyOption::Referral, isReady);
}
