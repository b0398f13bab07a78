#pragma once

#include "bench/server/CloudScript.h"

#include <deque>
#include <random>

/// Players of one server's cloud, on one thread, who send what the game sends. They have an anonymous account, a name
/// and five friends whose status they follow. Every 15 seconds, each player reads what friends have sent and reports
/// that they are online. One player in ten reads it every 2 seconds. Every five minutes, each player signs in again and
/// plays a match: they look for a recording, count its defeat, upload their own recording, saves and leaderboard entry,
/// and report five events. Every second match is a lost duel, and after every third one they write to a friend.
class Population {
public:
    /// Of all players on `servers` servers, adds those of the server with this index. They have friends on all servers.
    Population(const std::string& serversAddress, int count, int servers = 1, int index = 0);

    void Play(std::chrono::steady_clock::duration duration) { stage.io.run_for(duration); }
    /// Plays without pauses: each player's next second begins when the server has answered all of their requests.
    void PlayHurriedly(std::chrono::steady_clock::duration duration);
    int Lost() const;

    std::vector<double> answerMs;
    int failed = 0;

private:
    struct Member {
        Member(ScriptedPlayer::Stage& stage, int number);
        const int number;
        CloudScript script;
        asio::steady_timer timer;
        const std::string id, name;
        std::string account, token;
        int seconds, unanswered = 0;
    };

    void Ask(Member& member, services::backend::Question question, CloudScript::Handler then = {});
    void Arrive(Member& member, int everybody);
    void Tick(Member& member);
    void Hurry(Member& member);
    void LiveOneSecond(Member& member);
    void Upload(Member& member);
    void PlayMatch(Member& member);

    ScriptedPlayer::Stage stage;
    std::deque<Member> members;
    std::mt19937 chance{1};
    int arrived = 0;
    bool isHurrying = false;
};
