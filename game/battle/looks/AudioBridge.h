#pragma once

#include "game/core/singletons/SceneSingleton.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace TDCore {

/// The sounds of a match. "audioBridge" in "Sounds/sounds.json" names the clip for each of the moments below. In a
/// scene without a bridge, all calls do nothing.
class AudioBridge : public SceneSingleton<AudioBridge> {
public:
    static void OnPerkPurchased() { Play("perkPurchased"); }
    static void OnBossSpawned() { Play("bossSpawned"); }
    static void OnBossRoll() { Play("bossRoll"); }
    static void OnBossRollEnd() { Play("bossRollEnd"); }
    static void OnCreepDestroyed() { Play("creepDestroyed"); }
    static void OnBossDestroyed() { Play("bossDestroyed"); }
    static void OnLostLife() { Play("lostLife"); }
    static void OnOpponentLostLife() { Play("opponentLostLife"); }
    static void OnPlayerLost() { Play("playerLost"); }
    static void OnPlayerWon() { Play("playerWon"); }
    static void OnTowerBuilt() { Play("towerBuilt"); }
    static void OnTowerDestroyed() { Play("towerDestroyed"); }
    static void OnInvalidAction() { Play("invalidAction"); }
    static void OnSelectTower() { Play("selectTower"); }
    static void OnGainTrophies() { Play("gainTrophies"); }
    static void OnGainTickets() { Play("gainTickets"); }
    static void OnLoseTrophies() { Play("loseTrophies"); }
    static void OnGainCurrency() { Play("gainCurrency"); }
    static void OnGainStreak() { Play("gainStreak"); }
    static void OnGainGems() { Play("gainGems"); }
    static void OnGainChest() { Play("gainChest"); }
    static void OnGameOver() { Play("gameOver"); }
    static void OnCritHit() { Play("critHit"); }
    /// Called when a shot from the player's side reaches its target.
    static void OnTowerFired(int towerLevel) { Play(towerLevel < 2 ? "towerFiredLevel1" : "towerFiredLevel3"); }
    /// Expects the tower's level before the merge, which selects the sound.
    static void OnTowerMerged(int towerLevel);

    static void PlaySound(const std::string& clip);

    // One track plays at a time, and fades into the next.
    static void PlayMusic(const std::string& clip);
    static void StopMusic(const std::string& clip);
    /// Plays the track with this index, or the last one if there are fewer.
    static void PlayGameMusic(int musicIndex);
    static void StopGameMusic();

    void OnCreate() override;
    void OnDestroy() override;

private:
    static void Play(std::string_view moment);

    std::map<std::string, std::string, std::less<>> clips; ///< The clip for each moment, by the moment's name.
    std::vector<std::string> gameMusic;
    std::string playingGameMusic;
};

} // namespace TDCore
