/*
 * Fills the tournament panel: two buttons, a headline for the selected day, and a list of result
 * lines. `Init` sets the buttons and the headline but leaves the lines alone. `ShowTextLineData`
 * only appends, so call `OnClearText` first to replace the list.
 */
#include "game/challenge/screens/TournamentManager.h"

#include "engine/ui/Label.h"
#include "game/challenge/CalendarGameDate.h"
#include "game/challenge/screens/ResultButtonIniter.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<TournamentManager> registeredTournamentManager;

void TournamentManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("linePref", linePref)("parentListLineRT", parentListLineRT);
}

void TournamentManager::Init(std::function<void()> onBack, std::function<void()> onPlay, bool hasMedal) {
    const Parts buttons(*object, "Buttons");
    buttons.Get<ResultButtonIniter>("Back").Show({"txtChallengeBack", ResultButtonData::backSkin, std::move(onBack)});
    buttons.Get<ResultButtonIniter>("Play").Show(
        {hasMedal ? "txtChallengePlay" : "txtChallengeReplay", ResultButtonData::mainSkin, std::move(onPlay)});
    InitHeadLine();
}

// Uses the day selected in the calendar, not one passed in. Double points are shown only if that
// day is today by the device's clock.
void TournamentManager::InitHeadLine() {
    const ChallengeDate date = CalendarGameDate::Get();
    const bool isToday = date == ChallengeDate::DeviceToday();
    const Parts parts(*object);
    parts.Text("Headline", LocText::Final(date.Midnight().Format("%^B, %-d")));
    parts["DoublePoints"].SetActive(isToday);
    parts["SinglePoints"].SetActive(!isToday);
}

void TournamentManager::ShowTextLineData(const std::vector<ResultTextLineData>& lines) {
    for (const ResultTextLineData& line : lines) {
        const Parts parts(*engine::Instantiate(*linePref, parentListLineRT.Get()));
        const auto show = [&](const char* part, const LocText& text, const engine::Color& color) {
            parts.Text(part, text);
            parts.Get<engine::Label>(part).color = color;
        };
        // A line without a second text uses the "Single" label instead of "Left", and its "Right"
        // label is set to the empty text.
        show(line.text2.IsEmpty() ? "Single" : "Left", line.text1, line.colorText1);
        show("Right", line.text2, line.colorText2);
        parts["Cup"].SetActive(line.isImageMark);
    }
}

// Removes the last line first until none is left, so an empty list needs no special case.
void TournamentManager::OnClearText() {
    while (!parentListLineRT->Children().empty()) engine::Destroy(parentListLineRT->Children().back());
}
