/*
 * Fills a panel with one player's rank in a month or in the whole tournament. `Show` takes
 * everything from one `Standing`, and `MedalOf` turns its rank into a picture.
 */
#include "game/challenge/screens/CalendarRankingPanel.h"

#include "game/ui/kit/Parts.h"

static const engine::Registered<CalendarRankingPanel> registeredCalendarRankingPanel;

// Ranks outside the list are clamped to 0 to 3, so -1 gives no medal and 5 gives gold.
engine::Picture CalendarRankingPanel::MedalOf(int rank) {
    constexpr std::array medals{"Challenge/medal_none", "Challenge/medal_bronze", "Challenge/medal_silver",
                                "Challenge/medal_gold"};
    return engine::Picture(medals[std::clamp<int>(rank, 0, medals.size() - 1)]);
}

void CalendarRankingPanel::Show(const Standing& standing) {
    const Parts parts(*object);
    const CalendarInfoData& progress = standing.progress;
    parts.Picture("Medal", MedalOf(standing.rank));
    parts.Text("Title", standing.isMonthRanking ? "txtChallengeMonthRank" : "txtChallengeOverallRank");
    parts.Text("Name", LocText::Final(standing.name));
    parts.Text("Next", progress.needToNext > 0
                           ? LocText("txtChallengeToNextRank", {std::to_string(progress.needToNext)})
                           : LocText("txtChallengeTopRank"));
    // With a total of zero there is no ratio to draw, so the bar is hidden.
    parts["Bar"].SetActive(progress.total > 0);
    parts.Bar("Bar", progress.earn, progress.total);
}
