#pragma once

#include "engine/scene/Component.h"
#include "game/goods/Goods.h"

/// A progress bar that counts every tap on an invitation button as a referred friend. It invites nobody, but still
/// gives the reward, so only testers can see it.
class ReferralController : public engine::Component {
public:
    static int ReferredFriends();

    void EmailReferral() { Refer("txtOpenEmail"); }
    void TextReferral() { Refer("txtOpenTextApp"); }
    void ShareReferral() { Refer("txtOpenSharing"); }
    void TestIncrementReferredFriends();
    void ClaimReferralReward();
    void UpdateReferralProgress();

    void Describe(engine::Fields& f) override;
    void OnStart() override { UpdateReferralProgress(); }

private:
    void Refer(const char* toast);

    RewardLine referralReward = RewardLine::Chest("GoldChest", 0);
    int minimumReferrals = 1;
};
