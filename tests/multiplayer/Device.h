#pragma once

#include "game/battle/match/MatchDescription.h"
#include "tests/multiplayer/SimulatedNetwork.h"
#include "tests/support/GameDriver.h"

namespace TDCore {
class SideDriver;
}

/// One of two whole games, each in a process of its own, whose frames go in step. Both run the same test:
///
///     Device::PlayBoth({}, [](Device& device) {
///         device.StartDuel();
///         if (device.isHost) device.game.Tap("BuildKey");
///         device.ExpectEqualMatches();
///     });
///
/// A failure on either device fails the test.
class Device {
public:
    struct Settings {
        NetworkConditions conditions;
        /// Over a real `korvane-server` on the loopback instead, in real time.
        bool overServer = false;
        /// The other device's process may end before the test does. The test's own can't: it carries the network.
        bool hostMayDie = false;
    };
    static void PlayBoth(const Settings& settings, const std::function<void(Device&)>& test);

    const bool isHost; ///< It opens the room, and so is the first master.
    GameDriver game;

    /// Plays until the other device has come here too, and answers what it has said.
    std::string WaitForOther(const std::string& word = {});
    /// From the menu, by a room code, until both boards are ready. These cards come with a skill each; without
    /// any the player keeps his deck.
    void StartMatch(MatchType type = MatchType::Multiplayer, const std::vector<int>& cards = {});
    /// Until the boards are ready and can be touched.
    void WaitForBoards();

    /// From now on this device's player buys, merges and upgrades at random, except while a popup about his lost
    /// connection keeps his fingers from the board.
    void PlayByItself();
    /// Until the match is over, or for so many seconds, with a comparison every few.
    void PlayAndCompare(double seconds);
    /// Holds both matches still until no message is under way (where some are late: for two seconds), and compares
    /// towers, creeps, lives, hammers, upgrades and waves.
    void ExpectEqualMatches();

    /// Seconds on the clock that the network goes by.
    double Now() const;

    void SetOffline(bool isOffline);
    /// The window leaves the screen: the game stands still and reads nothing, but its connection lives.
    void PutInBackground(double seconds);
    /// The process ends without notice.
    [[noreturn]] void Die();

    std::size_t bytesSent = 0; ///< With what TLS adds.

private:
    class Cable;
    struct Frame;
    Device(const Settings& settings, bool isHost, int otherProcess, bool carriesNetwork);
    ~Device();
    void EndOfFrame();
    Frame Exchange(Frame own);

    const Settings settings;
    const int otherProcess; ///< A socket.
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
