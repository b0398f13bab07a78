#pragma once

#include <span>

/// Counts what a player does in matches, for quests.
class MergeGameStatTracker {
public:
    static void DamageDealt(bool /*isPlayer*/, float /*damage*/) {}
    static void CreepDefeated(int /*prefabID*/, bool /*isPlayer*/) {}
    static void CoopWaveCleared() {}
    static void BossDefeated(bool /*isPlayer*/) {}
    static void TowerBuilt(bool /*isPlayer*/, int /*level*/, int /*cardId*/, int /*liveTowers*/) {}
    static void TowerPoweredUp(int /*level*/, int /*maxLevel*/) {}
    static void RscSpent(std::span<const float> /*cost*/, bool /*isPlayer*/) {}
    static void MVPEarned(int /*cardId*/, bool /*isPlayer*/) {}
    static void ForgeTower(bool /*isPlayer*/) {}
    static void SpawnNuke(bool /*isPlayer*/) {}
    static void RandomSproutTransform(bool /*isPlayer*/) {}
    static void HarvestGainRsc(bool /*isPlayer*/, std::span<const float> /*gain*/) {}
    static void ChainMachine(bool /*isPlayer*/, int /*count*/) {}
    static void ActivateEvens(bool /*isPlayer*/, int /*count*/) {}
    static void ActivateMotor(bool /*isPlayer*/, int /*count*/) {}
    static void CometStars(bool /*isPlayer*/, int /*count*/) {}
    static void StackerCount(bool /*isPlayer*/, int /*count*/) {}
};
