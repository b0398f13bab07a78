#pragma once

#include "tests/support/ScriptedPlayer.h"

#include <deque>
#include <map>

/// Honest matches on one thread. Each master tells his guest 300 bytes ten times a second, each guest asks for
/// something every two seconds, and each is in a hurry every two seconds.
class Crowd {
public:
    explicit Crowd(const std::string& serversAddress);

    /// Returns when both sit in their room.
    void AddMatch(const std::string& from);
    void Play(std::chrono::steady_clock::duration duration) { stage.io.run_for(duration); }

    /// From a player's hand to the other's, in milliseconds. This share of the messages was no slower, of all
    /// matches or of those from one address.
    double Delay(double share, const std::string& from = "") const;
    /// The same for how late the crowd's own timers were: what a busy machine adds without any server.
    double Lateness(double share) const;
    void ForgetDelays();
    /// Players who are not in their room.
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
    std::map<std::string, std::vector<double>> delaysMs; ///< By address.
    std::vector<double> latenessMs;
};
