#pragma once

#include <array>

enum class ScoreType { DAILY, WEEKLY, ALLTIME };

/// The three best scores of the day, of the week and of all time, in the prefs. A day or a week that is over is only
/// noticed when they are read.
class PrefScoreProvider {
public:
    static constexpr int MAX_SCORES = 3;
    using Table = std::array<int, MAX_SCORES>; ///< The best first.

    void PrefetchScores();
    const Table& GetCurrentScores(ScoreType type) const { return tables.at(static_cast<std::size_t>(type)); }
    /// Answers whether a table has changed.
    bool SubmitNewScore(int score);

private:
    void Save() const;

    std::array<Table, 3> tables{};
};
