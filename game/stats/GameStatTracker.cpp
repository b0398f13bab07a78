/*
 * Turns events of the game into quest actions and, for a few of them, into checks of the churn
 * manager. Many events report twice: a plain action for quests that take any subject, and a
 * specific one that names the chest, product or reward. Totals such as trophies are read from the
 * player's record and sent as milestones. Nothing is stored here, and `QuestActions` drops the
 * types that no quest wants.
 */
#include "game/stats/GameStatTracker.h"

#include "game/churn/ChurnManager.h"
#include "game/persistence/record/UserData.h"
#include "game/stats/QuestActions.h"
#include "services/signin/SignIn.h"

namespace GameStatTracker {

void CheckMilestoneQuests() {
    // An empty user ID counts as not signed in.
    if (!services::SignIn::Instance().UserId().empty()) SignedIn();
    CheckTrophies();
    CriticalUpdated();
}
void SignedIn() { QuestActions::Plain(QuestType::SignIn); }
void CheckTrophies() { QuestActions::Milestone(QuestType::TrophyMilestone, UserData::Instance()->TotalTrophies()); }
void CriticalUpdated() {
    QuestActions::Milestone(QuestType::CriticalMilestone, UserData::Instance()->CurrentCriticalMultiplierDisplay());
}

void TrophiesGained(int amount) {
    QuestActions::Plain(QuestType::GainTrophy, amount);
    // The total comes from the record, not from `amount`. If the gain hasn't been added there yet,
    // the milestone gets the old total.
    CheckTrophies();
}
void GoldEarned(int amount) {
    // Without this check, 0 or a negative amount would reach the quests as progress.
    if (amount > 0) QuestActions::Plain(QuestType::EarnGold, amount);
}
void GainHearts(int amount) {
    if (amount > 0) QuestActions::Plain(QuestType::EarnHearts, amount);
}

void WatchedQuestAd() { QuestActions::Plain(QuestType::WatchAd); }
void AdRewarded() { QuestActions::Plain(QuestType::WatchRewardedAd); }

void GoalChestOpened(int count) {
    constexpr int goalChestType = 5;
    QuestActions::Plain(QuestType::OpenGoalChest, count);
    // Opening 3 goal chests reports 3 here too, under the same quest type that `OpenChest` uses.
    // Calling `OpenChest` for them as well would count them twice.
    QuestActions::Specific(QuestType::OpenSpecificChest, goalChestType, count);
}
void UnlockChest(int chestType) {
    QuestActions::Plain(QuestType::UnlockChest);
    QuestActions::Specific(QuestType::UnlockSpecificChest, chestType);
}
void OpenChest(int chestType) { QuestActions::Specific(QuestType::OpenSpecificChest, chestType); }

void DailyDealPurchased(const std::string& rarity) {
    QuestActions::Plain(QuestType::BuyDailyDeal);
    // A legendary deal checks both churn cases, any other deal just the general one below.
    if (rarity == "Legendary") ChurnManager::CheckChurnEndCases(ChurnManager::ChurnEndCase::LegendaryDailyDeal);
    ChurnManager::CheckChurnEndCases(ChurnManager::ChurnEndCase::DailyDeal);
}
// The rarity only has to tell legendary from the rest, so "Common" stands for every other chest.
void ChestPurchased(bool guaranteesLegendary) { DailyDealPurchased(guaranteesLegendary ? "Legendary" : "Common"); }
void IAPPurchased(const std::string& productId) {
    QuestActions::Plain(QuestType::Purchase);
    QuestActions::Specific(QuestType::SpecificPurchase, productId);
}
void UseMagicalExchange() { QuestActions::Plain(QuestType::UseMagicalExchange); }

void PlayerUpgraded(int card) {
    QuestActions::Plain(QuestType::UpgradeTower);
    // Upgrading card 7 twice adds 2 through the plain action, but only 1 here, since a quest
    // counts each card once.
    QuestActions::Exclusive(QuestType::UpgradeUniqueTower, card);
}
void PlayerUnlocked(const std::string& rarity) {
    QuestActions::Plain(QuestType::UnlockTower);
    if (rarity == "Legendary") ChurnManager::CheckChurnEndCases(ChurnManager::ChurnEndCase::UnlockLegendary);
}

void TrophyRoadEarned(int rewardId) {
    QuestActions::Plain(QuestType::EarnTrophyRoad);
    QuestActions::Specific(QuestType::EarnSpecificTrophyRoad, rewardId);
}
void DailyCheckInClaimed(int rewardId) {
    QuestActions::Plain(QuestType::ClaimDailyCheckIn);
    QuestActions::Specific(QuestType::ClaimSpecificDailyCheckIn, rewardId);
}
void BattlePassTierClaimed(int rewardId) {
    QuestActions::Plain(QuestType::ClaimBattlePassTier);
    QuestActions::Specific(QuestType::ClaimSpecificBattlePassTier, rewardId);
}

void FriendInvited(int count) { QuestActions::Plain(QuestType::InviteFriend, count); }
void DiscordJoined() { QuestActions::Plain(QuestType::JoinDiscord); }
void RedditJoined() { QuestActions::Plain(QuestType::JoinReddit); }
void TiktokJoined() { QuestActions::Plain(QuestType::JoinTiktok); }
void WhatsappJoined() { QuestActions::Plain(QuestType::JoinWhatsapp); }

} // namespace GameStatTracker
