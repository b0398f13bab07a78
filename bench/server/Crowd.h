#pragma once

#include "tests/support/ScriptedPlayer.h"

#include <deque>
#include <map>

/// Lets this process open as many connections as the system allows.
void AllowManyConnections();

/// Honest matches on one thread. Each master sends its guest 300 bytes ten times a second, and each guest sends a
/// request every two seconds. Both also send an `Urgent` message every two seconds.
class Crowd {
public:
    explicit Crowd(const std::string& serversAddress);

    /// Adds a master and a guest who share a room.
    void AddMatch(const std::string& from);
    void Play(std::chrono::steady_clock::duration duration) { stage.io.run_for(duration); }

    /// Returns the delay between two players, in milliseconds, that this share of the messages didn't exceed. Includes
    /// all matches, or only those from one address.
    double Delay(double share, const std::string& from = "") const;
    /// Works like `Delay`, but for the crowd's own timers. A busy machine delays these even without a server.
    double Lateness(double share) const;
    void ForgetDelays();
    /// Returns how many players aren't in their room.
    int Lost() const;

    ScriptedPlayer::Stage stage;

private:
    struct Seat {
        std::shared_ptr<ScriptedPlayer> player;
        bool isMaster;
        asio::steady_timer timer;
        int ticks = 0;
    };
    void Add(const std::string& from, const auto& request);
    void Tick(Seat& seat);

    std::deque<Seat> seats;
    std::map<std::string, std::vector<double>> delaysMs; ///< For each address.
    std::vector<double> latenessMs;
};
