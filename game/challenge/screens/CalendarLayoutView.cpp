/*
 * Implements the calendar view for a single layout, whose parts come from the scene. `InitView`
 * has to run before any cell is addressed, because it fills the list of cells that the other
 * methods index. Clicks on a cell go up to the `CalendarScreen` above this object. Cells and
 * arrows are hidden in place, whereas icons, buttons and the main panel are deactivated.
 */
#include "game/challenge/screens/CalendarLayoutView.h"

#include "engine/ui/CanvasGroup.h"
#include "game/challenge/screens/CalendarScreen.h"
#include "game/challenge/screens/CellView.h"
#include "game/challenge/screens/TournamentManager.h"
#include "game/ui/localization/LocalizedTMPro.h"

namespace {

const engine::Registered<CalendarLayoutView> registeredCalendarLayoutView;

/// Shows or hides the object without deactivating it, so that cells keep their place in the grid.
void ShowInPlace(engine::SceneObject& object, bool shown) {
    auto* group = object.GetOrAddComponent<engine::CanvasGroup>();
    group->alpha = shown ? 1 : 0;
    // Transparency alone isn't enough: an invisible object would still react to clicks or block
    // those meant for something behind it.
    group->interactable = group->blocksPointer = shown;
}

} // namespace

void CalendarLayoutView::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("cellTemplate", cellTemplate)("calendarObj", calendarObj)("grid", grid)("infoMonthYearText", infoMonthYearText);
    f("arrowPrev", arrowPrev)("arrowNext", arrowNext)("solvedIcon", solvedIcon)("unsolvedIcon", unsolvedIcon);
    f("playButton", playButton)("checkButton", checkButton)("playButtonText", playButtonText);
    f("rankingPanel", rankingPanel)("tournamentManager", tournamentManager);
}

void CalendarLayoutView::InitView() {
    // Begins at the number of existing cells, so a repeated call creates none.
    for (int index = static_cast<int>(cellView.size()); index < numViewCells; ++index) {
        engine::SceneObject* cell = engine::Instantiate(*cellTemplate, grid.Get());
        cell->name = fmt::format("Cell{}", index);
        // Captures `index` by value, so each button keeps its own number from 0 to 41. The screen
        // is looked up on the click, not while the cells are being created.
        cell->GetComponent<engine::Button>()->onClick.Subscribe(
            this, [this, index] { object->GetComponentInParent<CalendarScreen>()->OnCellCick(index); });
        cellView.emplace_back(cell->GetComponent<CellView>())->HideComponents();
    }
}

void CalendarLayoutView::ShowMainPanel(bool isCalendar) { calendarObj->SetActive(isCalendar); }

void CalendarLayoutView::HideAllCells() {
    for (const auto& cell : cellView) ShowInPlace(*cell->object, false);
}

void CalendarLayoutView::CellObjSetActive(int index, bool isActive) {
    // `at` throws for an index outside the grid, or for any index before `InitView`.
    ShowInPlace(*cellView.at(index)->object, isActive);
}

void CalendarLayoutView::ForCell(int index, const std::function<void(CellView&)>& change) {
    change(*cellView.at(index));
}

const CellView& CalendarLayoutView::GetCell(int index) const { return *cellView.at(index); }

void CalendarLayoutView::ShowMonthYear(const std::string& info) {
    // Takes the text before the first space, "March" from "March 2025". Without a space, `find`
    // returns `npos` and the whole text is taken.
    const std::string month = info.substr(0, info.find(' '));
    // Translates only texts with exactly one space and a known first word. Others, such as "5
    // March 2025" with its two spaces, are shown unchanged.
    const bool isTranslated = std::ranges::count(info, ' ') == 1 && LocalizationManager::HasText(month);
    // The rest, " 2025", still has its space, so it can follow the translated month directly.
    infoMonthYearText->SetText(isTranslated ? LocText(month).Get() + info.substr(month.size()) : info);
}

void CalendarLayoutView::ShowArrows(bool isPrev, bool isNext) {
    ShowInPlace(*arrowPrev, isPrev);
    ShowInPlace(*arrowNext, isNext);
}

void CalendarLayoutView::ShowDateSolved(bool solved) {
    // Sets both icons on each call, so exactly one of them is active afterwards.
    solvedIcon->SetActive(solved);
    unsolvedIcon->SetActive(!solved);
}

void CalendarLayoutView::SetPlayButtonActive(bool active) { playButton->SetActive(active); }
void CalendarLayoutView::SetCheckButtonActive(bool active) { checkButton->SetActive(active); }
void CalendarLayoutView::UpdatePlayButtonText(const LocText& text) { playButtonText->Show(text); }

void CalendarLayoutView::ShowRankingPanel(const CalendarRankingPanel::Standing& standing) {
    rankingPanel->Show(standing);
}

void CalendarLayoutView::InitTournamentManager(std::function<void()> onBack, std::function<void()> onPlay,
                                               bool hasMedal) {
    // The callbacks were passed by value, so they can be moved on instead of copied again.
    tournamentManager->Init(std::move(onBack), std::move(onPlay), hasMedal);
}
