#pragma once

#include "tests/support/ScriptedPlayer.h"

#include <deque>
#include <map>
#include <thread>

class CloudScript;

/// Scripts that try to ruin a server for everybody else: one attack, on a thread of its own. Where it needs a victim,
/// it brings an honest one along.
class Attackers {
public:
    static constexpr const char* sharedAddress = "127.0.0.2"; ///< Some of them come from here.

    struct Attack {
        const char* name;
        void (Attackers::*begin)();
    };
    static std::vector<Attack> Attacks();

    struct Outcome {
        int victimsLost = 0;
        std::map<std::string, long> actions; ///< What they got done: an attack that does nothing proves nothing.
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
    /// A stranger who follows the script, and begins it anew on a new connection whenever he is cut off.
    void Run(const std::string& from, Duration pause, Script script);
    Player AddVictim(const std::string& name);
    /// A connection to the cloud from this address, each time as another player.
    using CloudAction = std::function<void(CloudScript& cloud, const std::string& ownId)>;
    void RunInCloud(const std::string& from, Duration pause, CloudAction action);

    ScriptedPlayer::Stage stage;
    std::deque<asio::steady_timer> timers;
    std::vector<Player> victims;
    Outcome outcome;
    int lastNumber = 0;
    std::jthread thread;
};
