/*
 * Passes each call of the calendar view interface on to the views in `collection`, in list order,
 * so that a caller can drive several panels as if they were one. The calls that change something
 * go to every view, while `GetCell` answers from the first view alone. That answer stands for the
 * others only as long as all views receive the same calls, so changes should go through this class
 * and not to a single view.
 */
#include "game/challenge/screens/ViewCollection.h"

static const engine::Registered<ViewCollection> registeredViewCollection;

void ViewCollection::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("collection", collection);
}

const CellView& ViewCollection::GetCell(int index) const {
    // `front()` on an empty vector is undefined behaviour, hence the exception. The other calls do
    // nothing on an empty list.
    if (collection.empty()) throw std::logic_error("a collection without views has no cells");
    return collection.front()->GetCell(index);
}

void ViewCollection::ShowMainPanel(bool isCalendar) {
    for (const auto& view : collection) view->ShowMainPanel(isCalendar);
}

void ViewCollection::InitView() {
    for (const auto& view : collection) view->InitView();
}

void ViewCollection::HideAllCells() {
    for (const auto& view : collection) view->HideAllCells();
}

void ViewCollection::CellObjSetActive(int index, bool isActive) {
    for (const auto& view : collection) view->CellObjSetActive(index, isActive);
}

void ViewCollection::ShowMonthYear(const std::string& info) {
    for (const auto& view : collection) view->ShowMonthYear(info);
}

void ViewCollection::ShowArrows(bool isPrev, bool isNext) {
    for (const auto& view : collection) view->ShowArrows(isPrev, isNext);
}

void ViewCollection::ShowDateSolved(bool solved) {
    for (const auto& view : collection) view->ShowDateSolved(solved);
}

void ViewCollection::ShowRankingPanel(const CalendarRankingPanel::Standing& standing) {
    for (const auto& view : collection) view->ShowRankingPanel(standing);
}

void ViewCollection::InitTournamentManager(std::function<void()> onBack, std::function<void()> onPlay, bool hasMedal) {
    // The callbacks are copied for each view. Moving them would leave nothing dependable for the
    // views after the first.
    for (const auto& view : collection) view->InitTournamentManager(onBack, onPlay, hasMedal);
}

void ViewCollection::SetPlayButtonActive(bool active) {
    for (const auto& view : collection) view->SetPlayButtonActive(active);
}

void ViewCollection::SetCheckButtonActive(bool active) {
    for (const auto& view : collection) view->SetCheckButtonActive(active);
}

void ViewCollection::UpdatePlayButtonText(const LocText& text) {
    for (const auto& view : collection) view->UpdatePlayButtonText(text);
}

void ViewCollection::ForCell(int index, const std::function<void(CellView&)>& change) {
    // `change` goes to each view, so it may run several times for one index.
    for (const auto& view : collection) view->ForCell(index, change);
}
