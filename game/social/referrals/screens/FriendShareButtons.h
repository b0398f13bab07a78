#pragma once

#include "engine/scene/Component.h"

class LocalizedTMPro;

/// The tab of invitations: the player shares his link, collects the chests that it has earned, and names who brought
/// him.
class FriendShareButtons : public engine::Component {
public:
    void OnShareClick();
    void OnClaimReferralsClicked();
    void OnSetReferrerClicked();

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnEnable() override { ShowCounts(); }

private:
    void ShowCounts();

    engine::Ref<LocalizedTMPro> pendingReferralClaims, totalReferrals;
    engine::Ref<engine::SceneObject> readyMarks, waitingMarks; ///< While a chest waits, and while none does.
};
