#include "game/pass/screens/BattlePassRewardVis.h"

#include "game/cards/inventory/Inventory.h"
#include "game/pass/BattlePass.h"
#include "game/persistence/record/UserData.h"
#include "game/stats/GameStatTracker.h"
#include "game/ui/cards/SmallCard.h"
#include "game/ui/kit/ClaimMarks.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"

static const engine::Registered<BattlePassRewardVis> registeredBattlePassRewardVis;

void BattlePassRewardVis::SetRewardInfo(const BattlePassRewardInfo& reward, bool receivable, bool finalTier) {
    const UserData& player = *UserData::Instance();
    isPremium = reward.premium == 1;
    uniqueID = std::abs(reward.uniqueID); // negative if gems replace an emote, but quests use the catalog's id
    isNext = reward.tier == player.BattlePassTier() + 1;
    GetComponent<ClaimMarks>()->SetPremium(isPremium);
    SetRewardDisplay(reward, player.HasReceivedBattlePassReward(uniqueID, isPremium), receivable, reward.tier, true);

    const Parts parts(*object);
    parts["Final"].SetActive(finalTier && !wasReceived);
    const PlayerInfoStatic* chance = Inventory::Instance()->GetPlayerInfoStatic(reward.playerToShow);
    parts["Chance"].SetActive(chance != nullptr);
    if (chance != nullptr) parts.Get<SmallCard>("Chance").Show(*chance);
}

bool BattlePassRewardVis::IsLocked() const { return isPremium && !UserData::Instance()->IsBattlePassUnlocked(); }

bool BattlePassRewardVis::BeforeReceiveCheck() {
    if (IsLocked()) ToasterManager::Toast("txtGetTheKorvanePass");
    return !IsLocked();
}

bool BattlePassRewardVis::RewardRequestHandler() {
    BattlePass::ClaimAll();
    const bool isClaimed = UserData::Instance()->HasReceivedBattlePassReward(uniqueID, isPremium);
    if (isClaimed) GameStatTracker::BattlePassTierClaimed(uniqueID);
    return isClaimed;
}
