#pragma once

#include "game/battle/match/MatchDescription.h"
#include "tests/multiplayer/SimulatedNetwork.h"
#include "tests/support/GameDriver.h"

namespace TDCore {
class SideDriver;
}

/// One of two complete games, each in its own process, whose frames run in step. Both run the same test:
///
///     Device::PlayBoth({}, [](Device& device) {
///         device.StartMatch();
///         if (device.isHost) device.game.Tap("BuildKey");
///         device.ExpectEqualMatches();
///     });
///
/// A failure on either device fails the test.
class Device {
public:
    struct Settings {
        NetworkConditions conditions;
        /// Uses a real `korvane-server` on the loopback instead of the simulated network, in real time.
        bool overServer = false;
        /// Says which process may end before the test does: the host's if true, the guest's if false.
        bool hostMayDie = false;
        std::filesystem::path hostsData; ///< If set, the host's data is stored and kept in this folder.
    };
    static void PlayBoth(const Settings& settings, const std::function<void(Device&)>& test);

    const bool isHost; ///< In `StartMatch`, the host opens the room, so it is the first master.
    GameDriver game;

    /// Plays until the other device has called this, too, and returns the word that it passed.
    std::string WaitForOther(const std::string& word = {});
    /// Starts a match by an invitation, and plays until both boards are ready. Puts `cards` into the player's deck
    /// first, and chooses their skills.
    void StartMatch(MatchType type = MatchType::Multiplayer, const std::vector<int>& cards = {});
    /// Plays until the boards are ready and can be touched.
    void WaitForBoards();

    /// From now on, buys, merges and upgrades at random for this device's player, while the connection allows it.
    void PlayByItself();
    /// Plays for this many seconds or until the match is over, and compares both matches every few seconds.
    void PlayAndCompare(double seconds);
    /// Pauses both matches until all messages have arrived (for two seconds if some are late), and compares their
    /// `MatchState`.
    void ExpectEqualMatches();

    /// Returns the seconds on the clock that the network uses.
    double Now() const;

    void SetOffline(bool isOffline);
    /// Restarts the simulated room service, which then has no rooms.
    void RestartService();
    /// Hides the window for this long: the game stands still and reads nothing, but its connection stays open.
    void PutInBackground(double seconds);
    /// Ends the process without notice.
    [[noreturn]] void Die();

    std::size_t bytesSent = 0; ///< Includes the overhead of TLS.

private:
    class Cable;
    struct Frame;
    Device(const Settings& settings, bool isHost, int otherProcess, bool carriesNetwork);
    ~Device();
    void EndOfFrame();
    Frame Exchange(Frame own);

    const Settings settings;
    const int otherProcess; ///< The socket to the other device's process.
    std::optional<SimulatedNetwork> network;
    SimulatedNetwork::Packets outgoing;
    std::deque<SimulatedNetwork::Packet> incoming;
    std::vector<std::string> said;
    std::deque<std::string> heard;
    int connections = 0;
    bool isOtherGone = false, isInBackground = false;
    engine::Ref<TDCore::SideDriver> hands;
    const std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
    const double startTime = engine::Time::Real();

    inline static Device* current = nullptr;
};
