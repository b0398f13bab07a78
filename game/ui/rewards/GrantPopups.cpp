// Shows the reward popup for certain kinds of granted rewards.

#include "game/economy/Rewards.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/popups/RewardContents.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void ShowGrant(const GrantedReward& granted) {
    const RewardKind& kind = *RewardKind::Named(granted.line.rewardType);
    if (kind.revealsItself) return;
    // A duplicate emote has become gems, which the popup explains. For duplicate avatars, there is a toast instead.
    if (granted.goods.Find(granted.line.rewardType) == nullptr) {
        if (&kind != RewardKind::Named("Emote")) return;
        const LocText why("txtEmoteAlreadyUnlockedGrant",
                          {std::to_string(Cosmetics::duplicateEmoteGems), "<sprite=0>"});
        return StandardUIController::ShowRewardPopup(
            {.goods = granted.goods, .additionalText = why, .onOk = [granted] { Rewards::OnSeen(granted); }});
    }
    StandardUIController::ShowRewardPopup({.goods = granted.goods,
                                           .title = granted.title.empty() ? kind.popupTitle : LocText(granted.title),
                                           .additionalText = kind.popupHint,
                                           .onOk = [granted] { Rewards::OnSeen(granted); }});
}

const engine::PermanentSubscription showingGrants(UserData::OnRewardGranted, &ShowGrant);

} // namespace
