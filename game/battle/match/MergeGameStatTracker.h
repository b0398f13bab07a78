#pragma once

#include <span>
#include <string>

enum class MatchResult;
struct MatchOutcome;

/// Reports the player's actions to the quests. In a match, only the player's side counts, and only if they entered the
/// match themselves. Call these methods on guests, too.
class MergeGameStatTracker {
public:
    /// Returns 1 in a duel, 2 in co-op, 3 in an event, and otherwise 0, such as in a rematch.
    static int GameModeCode();

    static void TowerBuilt(bool isPlayer, int level, int cardId, int liveTowers);
    static void TowerPoweredUp(int level, int maxLevel);
    static void RscSpent(std::span<const float> cost, bool isPlayer);
    /// Adds up damage and reports it once a second, because there can be dozens of hits in a step.
    static void DamageDealt(bool isPlayer, float damage);
    /// Reports the damage that hasn't been reported yet.
    static void ReportDamage();
    static void CreepDefeated(int prefabID, bool isPlayer);
    static void BossDefeated(bool isPlayer);
    static void CoopWaveCleared();
    /// Reports the best tower of a finished match, once. The master does so immediately. A guest waits for the master's
    /// figures, or for the results screen if they don't arrive.
    static void ReportMVP();

    // Actions of individual cards.
    static void ForgeTower(bool isPlayer);
    static void SpawnNuke(bool isPlayer);
    static void RandomSproutTransform(bool isPlayer);
    static void HarvestGainRsc(bool isPlayer, std::span<const float> gain);
    static void ChainMachine(bool isPlayer, int count);
    static void ActivateEvens(bool isPlayer, int count);
    static void ActivateMotor(bool isPlayer, int count);
    static void ActivateNova(bool isPlayer, int count);
    static void CometStars(bool isPlayer, int count);
    static void StackerCount(bool isPlayer, int count);

    // Actions before a match.
    static void DraftTower(int cardId);
    static void PerkEquipped(int cardId, int skill);

    /// Reports a finished match, in the frame that stores its result.
    static void GameCompleted(const MatchOutcome& outcome);

private:
    static void GamePlayed(MatchResult result);
    static void CheckUsedTowers(MatchResult result);
};
