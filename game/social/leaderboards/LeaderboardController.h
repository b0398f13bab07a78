#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/social/leaderboards/LeaderboardEntryData.h"

/// The season's two leaderboards: reads them, and enters the player when he belongs there. A guest enters none.
class LeaderboardController : public Singleton<LeaderboardController> {
public:
    static constexpr int ScoresToRetrieve = 20, CoopScoresToRetrieve = 10;

    template <class Entry> struct Board {
        enum class State { Unread, Read, Unreachable };
        State state = State::Unread;
        std::vector<Entry> entries; ///< The lowest first. They stay when a later reading fails.
        /// The score of the last place. A board that isn't full has none.
        std::optional<int> lowestScore;
    };
    /// Without the bots: `AddBotsToLeaderboard`.
    const Board<LeaderboardEntryData>& TopScores() const { return duels; }
    const Board<CoopLeaderboardEntryData>& TopCoopScores() const { return coopRuns; }
    inline static engine::Event<> OnScoresRead;

    static bool IsSwitchedOn();
    static std::string GetHiscorePath(bool isCoop);
    /// Both boards are read again in this frame, or as soon as they can be.
    void RefreshScores() { areScoresStale = true; }
    /// His entry is written at the end of this frame, when the match that changed it is in the history.
    void SaveHiscore() { isEntryStale = true; }
    /// Takes an entry out of this season's duels. The server only lets a player remove his own.
    void RemoveScore(const std::string& key);

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    template <class Entry>
    void Read(Board<Entry>& board, bool isCoop, const char* orderedBy, int count, int Entry::*score);
    void OnBoardRead();
    void AddScore();
    void SaveCoopHiscore();
    void FollowAccount();

    Board<LeaderboardEntryData> duels;
    Board<CoopLeaderboardEntryData> coopRuns;
    std::string entryKey;       ///< What his entry is called, or would be.
    bool standsOnBoard = false; ///< Then his losses are written too.
    /// As he last entered it, maybe from another device: for as long as he has played no duel on this one.
    std::optional<LeaderboardDeck> deckOnBoard;
    bool areScoresStale = true, isEntryStale = false;
    bool isEntryPending = false; ///< The server was away.
};
