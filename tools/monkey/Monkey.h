#pragma once

#include "engine/core/Random.h"
#include "tests/support/GameDriver.h"

#include <deque>

class NetworkProxy;
namespace engine {
class Control;
}

/// Does to a running game whatever a player's hands, his device and his connection can, without any sense.
class Monkey {
public:
    Monkey(GameDriver& game, int seed);
    ~Monkey();

    /// One deed, and a short wait.
    void Act();
    /// Goes back, and taps where that doesn't help, until the home page is uncovered. False when it never is.
    bool FindHome();
    /// What it did last, the oldest first.
    std::string Trail() const;
    /// From now on everything works. Until then, whatever the game logs about its files is true.
    void EndTroubles();
    bool IsDiskFull() const { return isDiskFull; }
    /// Clock and disk are right again. The game hasn't noticed yet.
    void RepairDevice();

private:
    struct Deed;
    static const Deed deeds[];

    // A player's hands.
    void TapSomething();
    void TapAnywhere();
    void Drag();
    void StartMatch();
    void MergeTowers();
    void UseTwoFingers();
    void GoBack();
    void Type();
    // His device, and the world around it.
    void Resize();
    void LeaveForAWhile();
    void PassTime();
    void SetClockWrong();
    void ChangeLanguage();
    void OpenLink();
    void LoseConnection();
    void FillDisk();

    const engine::Control* Choose();
    glm::vec2 Anywhere();
    glm::vec2 SomePlace();
    void Note(std::string deed);
    void Connect();
    void TurnClock(double seconds);

    GameDriver& game;
    engine::Random chance;
    std::deque<std::string> trail;
    const bool neverGivesUp;             ///< Plays each match to its end.
    const std::string server;            ///< Empty without one.
    std::unique_ptr<NetworkProxy> cable; ///< To the server. None: it is cut.
    double troublesEnd = 0;
    double clockError = 0; ///< Of the device, in seconds.
    bool isDiskFull = false;
};
