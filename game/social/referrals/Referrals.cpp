/*
 * Handles both sides of a referral in the friend fields of the user record: who invited this
 * player, and which invited friends have already paid. CalculateUnclaimedReferrals compares the
 * friend list with the paid ids, and ClaimReferrals turns what is left into chests.
 */
#include "game/social/referrals/Referrals.h"

#include "game/economy/Rewards.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/social/friends/FriendReports.h"
#include "game/social/friends/NbPhotonFriends.h"
#include "game/stats/GameStatTracker.h"

static FriendFields& ReferralRecord() { return UserData::Instance()->userDataInfo.friends; }

const std::string& Referrals::Referrer() {
    // The function returns a reference, so the empty answer needs a string that outlives the call.
    static const std::string nobody;
    const std::string& referrer = ReferralRecord().referer;
    return NicknameController::IsBot(referrer) ? nobody : referrer;
}
int Referrals::ClaimedCount() { return static_cast<int>(ReferralRecord().claimedReferrals.size()); }

void Referrals::AssignReferrer(const PublicProfile& referrer) {
    // Referrer() reports a stored bot as empty, so a bot's id can still be replaced by a real
    // player's.
    if (!Referrer().empty() || NicknameController::IsBot(referrer.PhotonUserId)) return;
    ReferralRecord().referer = referrer.PhotonUserId;
    UserData::Instance()->SaveUserData(true);
    UserData::OnPublicProfileChange();
    Report::ReferrerAssigned(referrer.Nickname);
}

std::vector<std::string> Referrals::CalculateUnclaimedReferrals() {
    std::vector<std::string> ids;
    if (!NbPhotonFriends::Available() || !NbPhotonFriends::IsRecordSettled()) return ids;
    for (const NbFriendInfo& info : NbPhotonFriends::Instance()->Everybody())
        if (info.IsFriend() && info.Profile.ReferrerId == UserData::Instance()->PhotonUserID() &&
            info.Profile.Trophies >= trophiesThatPay &&
            std::ranges::count(ReferralRecord().claimedReferrals, info.PhotonId()) == 0)
            ids.push_back(info.PhotonId());
    return ids;
}

int Referrals::ClaimReferrals() {
    const std::vector<std::string> ids = CalculateUnclaimedReferrals();
    const RewardLine chest = RewardLine::Chest("LegendaryChest", UserData::Instance()->Arena());
    // Leaving before the ids are stored keeps these friends claimable when the chest can't be
    // given now.
    if (ids.empty() || !RewardKind::CanGive(chest)) return 0;

    std::vector<std::string>& claimed = ReferralRecord().claimedReferrals;
    // The ids are stored before the chests are granted, so that a second call finds nothing left
    // to claim.
    claimed.insert(claimed.end(), ids.begin(), ids.end());
    UserData::Instance()->SaveUserData(true);
    Rewards::Grant(Goods(ids.size(), chest), RewardSource::ReferralReward);
    const auto count = static_cast<int>(ids.size());
    GameStatTracker::FriendInvited(count);
    onClaimed();
    return count;
}
