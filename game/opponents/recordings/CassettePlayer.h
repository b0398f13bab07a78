#pragma once

#include "game/battle/match/flow/SideDriver.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/opponents/recordings/Cassette.h"
#include "game/opponents/recordings/ReplayedBoard.h"

#include <deque>

namespace TDCore {
class Unit;
}

/// Repeats the recording of the match's description on the opponent's board, wave by wave and second by second. It is
/// given the hammers that it lacks. `AiManager` seats it, and takes it away when it can't go on.
class CassettePlayer : public SceneSingleton<CassettePlayer, TDCore::SideDriver> {
public:
    static constexpr float TimeBeforeBossToCheat = 20;

    /// Makes a side the one that a recording repeats: its cards, their levels and skills, and its critical hits.
    static void SetRecording(MatchSide& opponent, std::shared_ptr<const Cassette> recording);

    /// The opponent is a replay, right now.
    static bool UseAndReady() { return Available() && Instance()->IsEnabled(); }
    /// What becomes of this side's towers is in the recording: nothing else is to build or change them.
    static bool IsReplaying(bool isPlayer) { return !isPlayer && UseAndReady(); }
    static void Stop();

    // For the boss rounds, in their order. None without a replay, and when it has no more.
    static std::optional<std::string> PeekBossTitle();
    static std::optional<std::string> TakeBossTitle();
    static std::optional<int> TakePrebossHP();
    /// The tower that the recorded boss attacked next. When it attacked no more, the replay ends.
    static TDCore::Unit* DequeueNextBossTarget();

    void OnCreate() override;

private:
    struct Line {
        const Record* record;
        Recorded::Action action;
    };

    void Play() override;
    bool ShouldActionPlay(const Line& line) const;
    void PlayAction(const Line& line);
    static int Cost(const Recorded::Action& action);
    void ReportUnknown(const std::string& name, const Record& record);
    std::deque<int>* TargetsOfThisRound();

    std::shared_ptr<const Cassette> cassette;
    ReplayedBoard board;
    // What is still to come.
    std::deque<Line> lines;
    std::deque<std::string> bossTitlesToRoll;
    std::deque<int> prebossHPs, legacyBossTargets;
    std::vector<std::deque<int>> bossTargets;

    int coopBossRound = -1;
    std::int64_t netExcessHammersSpent = 0;
    bool warnedUnimplementedAction = false;
};
