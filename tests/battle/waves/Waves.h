#pragma once

#include "game/battle/fight/FightClock.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "tests/support/MatchDriver.h"

/// A match in which nobody builds and nobody runs out of lives, and a note of each creep that comes.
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
    static void KillAll(); ///< And what comes out of them.
    /// Until that wave has begun. With `killing`, creeps die as they come.
    void PlayToWave(int wave, bool killing = false);
    /// Cuts the countdown short, and plays until the bosses of this record walk.
    void PlayToBoss(const std::string& title);
    /// A creep of this kind at the start of the player's road, and nothing else from now on.
    TDCore::UnitCreep& Alone(const std::string& kind, float hp = 1e9f);
};
