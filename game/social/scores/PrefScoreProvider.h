#pragma once

#include <array>

enum class ScoreType { DAILY, WEEKLY, ALLTIME };

/// Stores the three best scores of the day, the week and all time in the prefs. Only `PrefetchScores` resets the daily
/// and weekly ones.
class PrefScoreProvider {
public:
    static constexpr int MAX_SCORES = 3;
    using Table = std::array<int, MAX_SCORES>; ///< Best first.

    void PrefetchScores();
    const Table& GetCurrentScores(ScoreType type) const { return tables.at(static_cast<std::size_t>(type)); }
    /// Returns whether a table has changed.
    bool SubmitNewScore(int score);

private:
    void Save() const;

    std::array<Table, 3> tables{};
};
