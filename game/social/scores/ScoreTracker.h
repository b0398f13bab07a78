#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/social/scores/PrefScoreProvider.h"

/// The player's own best scores. No game mode submits any yet.
class ScoreTracker : public Singleton<ScoreTracker> {
public:
    using Table = PrefScoreProvider::Table;

    /// Loads the tables. The first use does this automatically.
    void Init() { scores.PrefetchScores(); }
    const Table& GetDailyScores() const { return scores.GetCurrentScores(ScoreType::DAILY); }
    const Table& GetWeeklyScores() const { return scores.GetCurrentScores(ScoreType::WEEKLY); }
    const Table& GetAllTimeScores() const { return scores.GetCurrentScores(ScoreType::ALLTIME); }
    /// Returns whether the score has entered a table.
    bool AddScore(int score) { return scores.SubmitNewScore(score); }

    void OnCreate() override {
        Singleton::OnCreate();
        Init();
    }

private:
    PrefScoreProvider scores;
};
