#pragma once

#include <string>

/// Tells the quests what the player does and earns. Features don't report coins, hearts and purchases in the
/// store: `QuestManager` does so when the player's record changes.
namespace GameStatTracker {

/// Reports states instead of actions: whether the player is signed in, the trophies, and the critical damage.
void CheckMilestoneQuests();
void SignedIn();
void CheckTrophies();
void CriticalUpdated();

void TrophiesGained(int amount);
void GoldEarned(int amount);
void GainHearts(int amount);

void WatchedQuestAd();
void AdRewarded();

void GoalChestOpened(int count);
void UnlockChest(int chestType);
void OpenChest(int chestType);

void DailyDealPurchased(const std::string& rarity);
/// Reports a chest that was bought in the daily deals.
void ChestPurchased(bool guaranteesLegendary);
void IAPPurchased(const std::string& productId);
void UseMagicalExchange();

void PlayerUpgraded(int card);
void PlayerUnlocked(const std::string& rarity);

void TrophyRoadEarned(int rewardId);
void DailyCheckInClaimed(int rewardId);
void BattlePassTierClaimed(int rewardId);

void FriendInvited(int count);
void DiscordJoined();
void RedditJoined();
void TiktokJoined();
void WhatsappJoined();

} // namespace GameStatTracker
