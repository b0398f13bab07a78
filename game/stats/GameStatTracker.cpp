#include "game/stats/GameStatTracker.h"

#include "game/churn/ChurnManager.h"
#include "game/persistence/record/UserData.h"
#include "game/stats/Deeds.h"
#include "services/signin/SignIn.h"

namespace GameStatTracker {

void CheckMilestoneQuests() {
    if (!services::SignIn::Instance().UserId().empty()) SignedIn();
    CheckTrophies();
    CriticalUpdated();
}
void SignedIn() { Deeds::Plain(QuestType::SignIn); }
void CheckTrophies() { Deeds::Milestone(QuestType::TrophyMilestone, UserData::Instance()->TotalTrophies()); }
void CriticalUpdated() {
    Deeds::Milestone(QuestType::CriticalMilestone, UserData::Instance()->CurrentCriticalMultiplierDisplay());
}

void TrophiesGained(int amount) {
    Deeds::Plain(QuestType::GainTrophy, amount);
    CheckTrophies();
}
void GoldEarned(int amount) {
    if (amount > 0) Deeds::Plain(QuestType::EarnGold, amount);
}
void GainHearts(int amount) {
    if (amount > 0) Deeds::Plain(QuestType::EarnHearts, amount);
}

void WatchedQuestAd() { Deeds::Plain(QuestType::WatchAd); }
void AdRewarded() { Deeds::Plain(QuestType::WatchRewardedAd); }

void GoalChestOpened(int count) {
    constexpr int goalChestType = 5;
    Deeds::Plain(QuestType::OpenGoalChest, count);
    Deeds::Specific(QuestType::OpenSpecificChest, goalChestType, count);
}
void UnlockChest(int chestType) {
    Deeds::Plain(QuestType::UnlockChest);
    Deeds::Specific(QuestType::UnlockSpecificChest, chestType);
}
void OpenChest(int chestType) { Deeds::Specific(QuestType::OpenSpecificChest, chestType); }

void DailyDealPurchased(const std::string& rarity) {
    Deeds::Plain(QuestType::BuyDailyDeal);
    if (rarity == "Legendary") ChurnManager::CheckChurnEndCases(ChurnManager::ChurnEndCase::LegendaryDailyDeal);
    ChurnManager::CheckChurnEndCases(ChurnManager::ChurnEndCase::DailyDeal);
}
void ChestPurchased(bool guaranteesLegendary) { DailyDealPurchased(guaranteesLegendary ? "Legendary" : "Common"); }
void IAPPurchased(const std::string& productId) {
    Deeds::Plain(QuestType::Purchase);
    Deeds::Specific(QuestType::SpecificPurchase, productId);
}
void UseMagicalExchange() { Deeds::Plain(QuestType::UseMagicalExchange); }

void PlayerUpgraded(int card) {
    Deeds::Plain(QuestType::UpgradeTower);
    Deeds::Exclusive(QuestType::UpgradeUniqueTower, card);
}
void PlayerUnlocked(const std::string& rarity) {
    Deeds::Plain(QuestType::UnlockTower);
    if (rarity == "Legendary") ChurnManager::CheckChurnEndCases(ChurnManager::ChurnEndCase::UnlockLegendary);
}

void TrophyRoadEarned(int rewardId) {
    Deeds::Plain(QuestType::EarnTrophyRoad);
    Deeds::Specific(QuestType::EarnSpecificTrophyRoad, rewardId);
}
void DailyCheckInClaimed(int rewardId) {
    Deeds::Plain(QuestType::ClaimDailyCheckIn);
    Deeds::Specific(QuestType::ClaimSpecificDailyCheckIn, rewardId);
}
void BattlePassTierClaimed(int rewardId) {
    Deeds::Plain(QuestType::ClaimBattlePassTier);
    Deeds::Specific(QuestType::ClaimSpecificBattlePassTier, rewardId);
}

void FriendInvited(int count) { Deeds::Plain(QuestType::InviteFriend, count); }
void DiscordJoined() { Deeds::Plain(QuestType::JoinDiscord); }
void RedditJoined() { Deeds::Plain(QuestType::JoinReddit); }
void TiktokJoined() { Deeds::Plain(QuestType::JoinTiktok); }
void WhatsappJoined() { Deeds::Plain(QuestType::JoinWhatsapp); }

} // namespace GameStatTracker
