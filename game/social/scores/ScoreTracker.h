#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/social/scores/PrefScoreProvider.h"

/// The player's own best scores. No mode of the game hands any in yet.
class ScoreTracker : public Singleton<ScoreTracker> {
public:
    using Table = PrefScoreProvider::Table;

    /// Reads the tables, as the first use does.
    void Init() { scores.PrefetchScores(); }
    const Table& GetDailyScores() const { return scores.GetCurrentScores(ScoreType::DAILY); }
    const Table& GetWeeklyScores() const { return scores.GetCurrentScores(ScoreType::WEEKLY); }
    const Table& GetAllTimeScores() const { return scores.GetCurrentScores(ScoreType::ALLTIME); }
    /// Answers whether it has entered a table.
    bool AddScore(int score) { return scores.SubmitNewScore(score); }

    void OnCreate() override {
        Singleton::OnCreate();
        Init();
    }

private:
    PrefScoreProvider scores;
};
