#pragma once

#include "engine/scene/Component.h"

class LocalizedTMPro;

/// The tab for invitations. Here, players share their link, collect chests, and name who has invited them.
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
    /// The first is shown if a chest can be claimed, the second if not.
    engine::Ref<engine::SceneObject> readyMarks, waitingMarks;
};
