#pragma once

#include <span>
#include <string>

enum class MatchResult;
struct MatchOutcome;

/// Tells the quests what the player does in a match. Only his own side of his own matches counts: never a league's, a
/// replay's or an ad's. Call each where master and guest both hear of the deed.
class MergeGameStatTracker {
public:
    /// 1 in a duel, 2 in co-op, 3 in an event.
    static int GameModeCode();

    static void TowerBuilt(bool isPlayer, int level, int cardId, int liveTowers);
    static void TowerPoweredUp(int level, int maxLevel);
    static void RscSpent(std::span<const float> cost, bool isPlayer);
    /// Hits come by the dozen in a step, so the quests hear of their damage once a second.
    static void DamageDealt(bool isPlayer, float damage);
    /// Of what they haven't heard yet.
    static void ReportDamage();
    static void CreepDefeated(int prefabID, bool isPlayer);
    static void BossDefeated(bool isPlayer);
    static void CoopWaveCleared();
    /// The best tower of a settled match counts once: at once, but for a guest when the master's figures have come, and
    /// without them with the results.
    static void ReportMVP();

    // What single cards do.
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

    // Before a match.
    static void DraftTower(int cardId);
    static void PerkEquipped(int cardId, int skill);

    /// All that a settled match counts for, in the frame that stores its result.
    static void GameCompleted(const MatchOutcome& outcome);

private:
    static void GamePlayed(MatchResult result);
    static void CheckUsedTowers(MatchResult result);
};
