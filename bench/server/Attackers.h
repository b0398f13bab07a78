#pragma once

#include "tests/support/ScriptedPlayer.h"

#include <deque>
#include <map>
#include <thread>

class CloudScript;

/// Scripts that try to ruin a server for everyone else. Each object runs one attack, on a thread of its own. If the
/// attack needs victims, it adds honest players.
class Attackers {
public:
    static constexpr const char* sharedAddress = "127.0.0.2"; ///< Used by some attackers, and by honest players.

    struct Attack {
        const char* name;
        void (Attackers::*begin)();
    };
    static std::vector<Attack> Attacks();

    struct Outcome {
        int victimsLost = 0;
        /// Counts what the attack has done. This shows whether it works at all.
        std::map<std::string, long> actions;
    };

    Attackers(const std::string& serversAddress, const Attack& attack);
    ~Attackers() { Stop(); }
    Outcome Stop();

private:
    using Duration = std::chrono::steady_clock::duration;
    using Player = std::shared_ptr<ScriptedPlayer>;
    using Script = std::function<void(ScriptedPlayer& player, int step)>;

    void Search();
    void Chatter();
    void Rejoin();
    void Abandon();
    void GuessCodes();
    void EnterWithoutDeck();
    void Idle();
    void OpenTls();
    void TalkNonsense();
    void FloodCloud();
    void TakeNames();
    void FillShelves();
    void FillStorage();

    void Every(Duration pause, std::function<void()> action);
    /// Adds an attacker that follows the script. Whenever it is cut off, it begins again on a new connection.
    void Run(const std::string& from, Duration pause, Script script);
    Player AddVictim(const std::string& name);
    /// Called repeatedly with a connection to the cloud from one address, each time as another player.
    using CloudAction = std::function<void(CloudScript& cloud, const std::string& ownId)>;
    void RunInCloud(const std::string& from, Duration pause, CloudAction action);

    ScriptedPlayer::Stage stage;
    std::deque<asio::steady_timer> timers;
    std::vector<Player> victims;
    Outcome outcome;
    int lastNumber = 0;
    std::jthread thread;
};
