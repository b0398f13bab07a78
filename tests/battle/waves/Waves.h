#pragma once

#include "game/battle/fight/FightClock.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "tests/support/MatchDriver.h"

/// A match that begins without towers and with many lives. It records each creep that appears.
class Waves : public MatchDriver, public engine::Subscriber {
public:
    static constexpr int lives = 10'000;

    explicit Waves(MatchDescription description = Duel(), Visible seen = Visible::No);
    static MatchDescription Coop();
    static TDCore::SpawnManager& Manager() { return *TDCore::SpawnManager::Instance(); }

    struct Arrival {
        double time; ///< Seconds since the first wave began.
        std::string kind;
        bool isPlayer;
        int wave;
        float hp, speed;
        int hammers;
    };
    std::vector<Arrival> arrivals;
    std::vector<double> waveStarts;
    std::vector<Arrival> ArrivalsOf(int wave, bool isPlayer) const;

    static std::vector<TDCore::UnitCreep*> Creeps(bool isPlayer);
    static void KillAll(); ///< Includes the creeps that others release when they die.
    /// Plays until this wave has begun. If `killing` is set, creeps die as soon as they appear.
    void PlayToWave(int wave, bool killing = false);
    /// Cuts the countdown short, and plays until the bosses with this title have appeared.
    void PlayToBoss(const std::string& title);
    /// Spawns a creep of this kind at the start of the player's road, and stops all waves from now on.
    TDCore::UnitCreep& Alone(const std::string& kind, float hp = 1e9f);
};
