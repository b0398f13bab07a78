#pragma once

#include "engine/core/Random.h"
#include "tests/support/GameDriver.h"

#include <deque>

class NetworkProxy;
namespace engine {
class Control;
}

/// Does random things to a running game, as a player, their device and their connection might.
class Monkey {
public:
    Monkey(GameDriver& game, int seed);
    ~Monkey();

    /// Does one random action, and then waits briefly.
    void Act();
    /// Goes back and taps in turn until the menu is open without a window. Returns false if that fails. If the game
    /// quits, returns true.
    bool FindHome();
    /// Returns the latest actions, oldest first.
    std::string Trail() const;
    /// Ends all simulated faults, and saves what the full disk has held back.
    void EndFaults();
    bool IsDiskFull() const { return isDiskFull; }
    /// Corrects the clock and frees the disk.
    void RepairDevice();

private:
    struct Action;
    static const Action actions[];

    // What a player can do.
    void TapSomething();
    void TapAnywhere();
    void Drag();
    void StartMatch();
    void MergeTowers();
    void UseTwoFingers();
    void GoBack();
    void Type();
    // What else can happen.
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
    void Note(std::string action);
    void Connect();
    void TurnClock(double seconds);

    GameDriver& game;
    engine::Random chance;
    std::deque<std::string> trail;
    const bool neverGivesUp;             ///< Whether it avoids surrendering.
    const std::string server;            ///< Empty if there is none.
    std::unique_ptr<NetworkProxy> cable; ///< The connection to the server, if there is one.
    double faultsEnd = 0;
    double clockError = 0; ///< How far the device's clock is off, in seconds.
    bool isDiskFull = false;
};
