/*
 * Counts battle events towards one goal at a time and shows the result as text and as a bar. The
 * component subscribes to its events once, on creation; Set then chooses the goal that counts, and
 * events for other goals are dropped on arrival.
 */
#include "game/tutorial/match/screens/TutorialGoal.h"

#include "engine/ui/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<TutorialGoal> registeredTutorialGoal;

void TutorialGoal::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("progressBar", progressBar)("progressText", progressText)("icon", icon);
}

void TutorialGoal::OnCreate() {
    using namespace TDCore;
    using enum DialogDB::GoalType;
    const auto count = [this](auto& event, DialogDB::GoalType type) {
        event.Subscribe(this, [this, type](auto&&...) { IncrementGoalProgress(type); });
    };
    count(UnitCreep::OnUnitDespawn, CreepKills);
    count(onBuildTowerE, TowersBuilt);
    count(Merge::onSettledE, MergesCompleted);
    count(onLifeChangedE, HeartsLost);
    count(onAiLifeChangedE, HeartsTaken);
    // The event carries totals, so the change is the difference from the saved total, which is
    // replaced in the same step. Going from 10 to 7 adds 3 to HammersSpent.
    onRscChangedE.Subscribe(this, [this](std::span<const int> amounts, bool) {
        if (amounts.empty()) return;
        const int change = amounts[0] - std::exchange(goalLastSavedValue, amounts[0]);
        IncrementGoalProgress(change > 0 ? HammersGained : HammersSpent, std::abs(change));
    });
}

void TutorialGoal::Set(DialogDB::GoalType type, int target) {
    // Follows the order of GoalType, so a new goal type needs its icon at the same position.
    static constexpr std::array icons{"check", "creep", "tower", "merge", "hammer", "heart_empty", "heart", "hammer"};
    icon->SetPicture(std::string("Icons/") + icons.at(static_cast<std::size_t>(type)));
    activeGoal = type;
    goalTargetAmount = target;
    goalTargetSoFar = 0;
    // Hammers owned before the goal began must not count towards it.
    goalLastSavedValue = TDCore::RscManager::GetRscAmount(true);
    object->SetActive(true);
    RefreshProgressBar();
}

void TutorialGoal::IncrementGoalProgress(DialogDB::GoalType type, int amount) {
    if (type != activeGoal) return;
    goalTargetSoFar += amount;
    RefreshProgressBar();
}

void TutorialGoal::RefreshProgressBar() {
    progressText->SetText(fmt::format("{}/{}", goalTargetSoFar, goalTargetAmount));
    // The 1 prevents a division by zero. The count isn't capped: 4 of 3 gives about 1.33.
    progressBar->SetValue(static_cast<float>(goalTargetSoFar) / static_cast<float>(std::max(goalTargetAmount, 1)));
}
