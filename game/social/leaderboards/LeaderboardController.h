#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/social/leaderboards/LeaderboardEntryData.h"

/// The two leaderboards of the season. Loads them, and enters the player if they qualify and have chosen a name.
class LeaderboardController : public Singleton<LeaderboardController> {
public:
    static constexpr int ScoresToRetrieve = 20, CoopScoresToRetrieve = 10;

    template <class Entry> struct Board {
        enum class State { Unread, Read, Unreachable };
        State state = State::Unread;
        std::vector<Entry> entries; ///< Lowest score first. Kept if reading them again fails.
        /// The score of the last place. Empty if there are free places.
        std::optional<int> lowestScore;
    };
    /// Doesn't include bots: see `AddBotsToLeaderboard`.
    const Board<LeaderboardEntryData>& TopScores() const { return duels; }
    const Board<CoopLeaderboardEntryData>& TopCoopScores() const { return coopRuns; }
    inline static engine::Event<> OnScoresRead;

    static bool IsSwitchedOn();
    static std::string GetHiscorePath(bool isCoop);
    /// Loads both leaderboards, in this frame or as soon as possible.
    void RefreshScores() { areScoresStale = true; }
    /// Writes the player's entry for duels, if they qualify, late in the frame or as soon as possible.
    void SaveHiscore() { isEntryStale = true; }
    /// Removes an entry from this season's duels. The server only lets players remove their own.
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
    std::string entryKey;       ///< The key of the player's entry.
    bool standsOnBoard = false; ///< Whether the player is on the board. If so, losses also update the entry.
    /// The deck of the player's last entry. Used unless this device's last duel was theirs.
    std::optional<LeaderboardDeck> deckOnBoard;
    bool areScoresStale = true, isEntryStale = false;
    bool isEntryPending = false; ///< Whether writing the entry failed because the server couldn't be reached.
};
