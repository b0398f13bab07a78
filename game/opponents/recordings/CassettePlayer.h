#pragma once

#include "game/battle/match/flow/SideDriver.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/opponents/recordings/Cassette.h"
#include "game/opponents/recordings/ReplayedBoard.h"

#include <deque>

namespace TDCore {
class Unit;
}

/// Replays a recording on the other side's board, wave by wave and second by second. That side gets missing hammers for
/// free. `AiManager` adds the replay to the match, and stops it when it can't go on.
class CassettePlayer : public SceneSingleton<CassettePlayer, TDCore::SideDriver> {
public:
    static constexpr float TimeBeforeBossToCheat = 20;

    /// Makes a side replay this recording, with its deck and critical multiplier.
    static void SetRecording(MatchSide& opponent, std::shared_ptr<const Cassette> recording);

    /// Returns whether the other side is currently a replay.
    static bool UseAndReady() { return Available() && Instance()->IsEnabled(); }
    /// Returns whether a recording determines this side's towers.
    static bool IsReplaying(bool isPlayer) { return !isPlayer && UseAndReady(); }
    static void Stop();

    // These return the next value that was recorded for a boss, or nothing if there is none.
    static std::optional<std::string> PeekBossTitle();
    static std::optional<std::string> TakeBossTitle();
    static std::optional<int> TakePrebossHP();
    /// Returns the tower that the recorded boss attacked next, or nullptr if that node is empty now. If the recording
    /// has no more targets for this round, the replay ends.
    static TDCore::Unit* DequeueNextBossTarget();

    void OnCreate() override;

private:
    struct Line {
        const Record* record;
        Recorded::Action action;
    };

    /// Removes the waves after the recorded player's last move or before a long pause, so that a bot takes over then.
    /// Otherwise, a partner who had left their device would lose the match for both players.
    void DropWavesWithoutPartner();
    void Play() override;
    bool ShouldActionPlay(const Line& line) const;
    void PlayAction(const Line& line);
    static int Cost(const Recorded::Action& action);
    void ReportUnknown(const std::string& name, const Record& record);
    std::deque<int>* TargetsOfThisRound();

    std::shared_ptr<const Cassette> cassette;
    ReplayedBoard board;
    // The parts of the recording that haven't been played yet.
    std::deque<Line> lines;
    std::deque<std::string> bossTitlesToRoll;
    std::deque<int> prebossHPs, legacyBossTargets;
    std::vector<std::deque<int>> bossTargets;

    int coopBossRound = -1;
    std::int64_t netExcessHammersSpent = 0;
    bool warnedUnimplementedAction = false;
};
