// Every announced grant gets the reward popup.

#include "game/economy/RewardKind.h"
#include "game/menu/rewards/RewardContents.h"
#include "game/menu/shell/StandardUIController.h"
#include "game/persistence/record/UserData.h"

namespace {

void ShowGrant(const GrantedReward& granted) {
    const RewardKind& kind = *RewardKind::Named(granted.line.rewardType);
    // A duplicate that became gems is told by a toast.
    if (kind.revealsItself || granted.goods.Find(granted.line.rewardType) == nullptr) return;
    StandardUIController::ShowRewardPopup({.goods = granted.goods,
                                           .title = granted.title.empty() ? kind.popupTitle : LocText(granted.title),
                                           .additionalText = kind.popupHint,
                                           .onOk = [granted] { Rewards::OnSeen(granted); }});
}

const bool showingGrants = (UserData::OnRewardGranted.Subscribe(&ShowGrant), true);

} // namespace
