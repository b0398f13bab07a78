/*
 * Fills three columns of labels from the player's score tables whenever the component is enabled.
 */
#include "game/social/scores/screens/LbController.h"

#include "game/social/scores/ScoreTracker.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<LbController> registeredLbController;

void LbController::UpdateDisplay() {
    const auto show = [this](const char* column, const ScoreTracker::Table& table) {
        // Slots count from 0 but labels from 1, so the best score, in slot 0, goes to `Score1`.
        for (std::size_t slot = 0; slot < table.size(); ++slot)
            Parts(*object, column).Text(fmt::format("Score{}", slot + 1), LocText::Final(std::to_string(table[slot])));
    };
    const ScoreTracker& tracker = *ScoreTracker::Instance();
    show("Daily", tracker.GetDailyScores());
    show("Weekly", tracker.GetWeeklyScores());
    show("AllTime", tracker.GetAllTimeScores());
}
