#pragma once

#include <string_view>

namespace TDCore {

/// The sounds of a match: one call for each moment that can be heard.
class AudioBridge {
public:
    static void PlaySound(std::string_view /*clip*/) {}
    static void PlayGameMusic(int /*track*/) {}
    static void StopGameMusic() {}
    static void OnCreepDestroyed() {}
    static void OnBossSpawned() {}
    static void OnBossDestroyed() {}
    static void OnCritHit() {}
    static void OnTowerBuilt() {}
    static void OnTowerMerged(int /*level*/) {}
    static void OnTowerDestroyed() {}
    static void OnTowerFired(int /*level*/) {}
    static void OnBossRoll() {}
    static void OnBossRollEnd() {}
    static void OnSelectTower() {}
    static void OnPlayerWon() {}
    static void OnPlayerLost() {}
    static void OnGainTrophies() {}
    static void OnLoseTrophies() {}
    static void OnGainCurrency() {}
};

} // namespace TDCore
