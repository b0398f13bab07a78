#include "game/social/community/screens/CommunityPopup.h"

#include "game/persistence/record/UserData.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<CommunityPopup> registeredCommunityPopup;

static const BadgeSource communityGemsWait(NotifyOption::PromoCodes, BadgeKind::Claim,
                                           &Communities::ShouldEnableNotification, UserData::OnPremiumChange,
                                           UserData::OnFinishedLoading);

void CommunityPopup::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("buttons", buttons).Method("Visit", this, &CommunityPopup::Visit);
}

void CommunityPopup::SetAvailableButtons() {
    bool hasAny = false;
    for (const Community community : {Community::Discord, Community::Reddit, Community::Tiktok}) {
        engine::SceneObject& button = Parts(*buttons)[engine::NameOf(community)];
        button.SetActive(Communities::IsOffered(community));
        hasAny |= button.IsActiveSelf();
        const std::string gift = fmt::format("+{} <sprite=0>", Communities::currencyGrantAmount);
        Parts(button).Text("Gift", Communities::IsClaimed(community) ? LocText() : LocText::Final(gift));
    }
    object->SetActive(hasAny);
}

void CommunityPopup::Visit(Community community) {
    Communities::Claim(community);
    SetAvailableButtons();
}
