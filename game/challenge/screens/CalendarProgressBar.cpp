/*
 * Fills a slider with the share of the month's days that are completed, and places a marker for
 * each milestone along it. While enabled, it follows the date changes of `CalendarScreen`. The
 * highest milestone sets the scale for the slider, the label and the markers, so `Configure`
 * determines it before anything is displayed.
 */
#include "game/challenge/screens/CalendarProgressBar.h"

#include "engine/ui/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "game/challenge/DailyChallengeController.h"
#include "game/challenge/screens/CalendarScreen.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<CalendarProgressBar> registeredCalendarProgressBar;

void CalendarProgressBar::ProgressMilestone::Describe(engine::Fields& f) {
    f("numDays", numDays)("isLastDay", isLastDay)("markerIcon", markerIcon);
}

void CalendarProgressBar::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("milestones", milestones)("milestoneTemplate", milestoneTemplate)("milestoneContainer", milestoneContainer);
    f("milestoneTransforms", milestoneTransforms)("leavesMilestonesToLayout", leavesMilestonesToLayout);
}

void CalendarProgressBar::OnEnable() {
    CalendarScreen::onDateChanged.Subscribe(this, &CalendarProgressBar::Configure);
    // The event only reports later changes, so the current month has to be shown right away.
    Configure(DailyChallengeController::Instance().GetCurrentDailyChallengeDate());
}

// Otherwise the event would go on calling this component while it is disabled.
void CalendarProgressBar::OnDisable() { CalendarScreen::onDateChanged.Unsubscribe(this); }

void CalendarProgressBar::Configure(ChallengeDate month) {
    int highestDay = 0;
    for (ProgressMilestone& milestone : milestones) {
        // Recalculated for each month, such as 28 for a February and 31 for a March. The result is
        // stored in the milestone because `PlaceMilestones` reads it there.
        if (milestone.isLastDay) highestDay = milestone.numDays = month.DaysInMonth();
        highestDay = std::max(highestDay, milestone.numDays);
    }
    const int completedDays = DailyChallengeController::GetCompletedDays(month);
    // The casts avoid an integer division: 12 of 30 days give 0.4 instead of 0. Without
    // milestones, `highestDay` is 0 and the division is skipped.
    const float share = highestDay > 0 ? static_cast<float>(completedDays) / static_cast<float>(highestDay) : 0;
    GetComponent<engine::Slider>()->SetValue(share);
    Parts(*object).Text("Label", LocText::Final(highestDay > 0 ? fmt::format("{}/{}", completedDays, highestDay) : ""));
    if (highestDay > 0 && !leavesMilestonesToLayout) PlaceMilestones(completedDays, highestDay);
}

void CalendarProgressBar::PlaceMilestones(int completedDays, int highestDay) {
    // Adds only the markers that are still missing, so those of the previous month are reused.
    while (milestoneContainer->Children().size() < milestones.size())
        engine::Instantiate(*milestoneTemplate, milestoneContainer.Get());
    for (std::size_t index = 0; index < milestones.size(); ++index) {
        const ProgressMilestone& milestone = milestones[index];
        engine::SceneObject& marker = *milestoneContainer->Child(index);
        // The horizontal place is the share of the highest milestone: day 15 of 30 lies at 0.5,
        // the middle of the container.
        const glm::vec2 place(static_cast<float>(milestone.numDays) / static_cast<float>(highestDay), 0.5f);
        engine::RectTransform& rect = engine::RectTransform::Of(marker);
        // A list that is too short and an empty reference both lead to null, and so to a placement
        // by days.
        if (const engine::RectTransform* given =
                index < milestoneTransforms.size() ? milestoneTransforms[index].Get() : nullptr) {
            rect.SetPivot(given->Pivot());
            rect.SetAnchors(given->AnchorMin(), given->AnchorMax());
            rect.SetAnchoredPosition(given->AnchoredPosition());
        } else {
            // With both anchors on one point, the marker keeps its share of the width when the
            // container's size changes. The zero offset puts its pivot exactly there.
            rect.SetAnchors(place, place);
            rect.SetAnchoredPosition({0, 0});
        }
        const Parts parts(marker);
        parts.Text("Days", LocText::Final(std::to_string(milestone.numDays)));
        parts.Picture("Icon", milestone.markerIcon);
        // Set in both directions, since a reused marker may have been reached in the month shown
        // before.
        parts["Reached"].SetActive(completedDays >= milestone.numDays);
    }
}
