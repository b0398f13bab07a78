/*
 * Shows one month of daily challenges as a grid and passes the chosen day and the pressed button
 * to `DailyChallengeController`. Starting, stepping to another month, switching the layout or
 * changing the background all end in `RefreshCalendar`, which fills the cells, marks solved days
 * and selects a day. Marking and selecting look only at cells that `ShowCalendar` has made active,
 * so their order matters. `RefreshCalendar` does nothing until `OnStart` has set `shownMonth` and
 * `hasStarted`.
 */
#include "game/challenge/screens/CalendarScreen.h"

#include "engine/window/Window.h"
#include "game/challenge/CalendarGameDate.h"
#include "game/challenge/CalendarIOManager.h"
#include "game/challenge/DailyChallengeController.h"
#include "game/challenge/GameSettings.h"
#include "game/challenge/screens/AbstractCalendarView.h"
#include "game/challenge/screens/CellView.h"
#include "game/core/NbGameManager.h"
#include "game/device/DeviceInfo.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/layout/ScreenOrientationSwitcher.h"

namespace {

const engine::Registered<CalendarScreen> registeredCalendarScreen;

// Only a tablet with a window wider than high gets the landscape layout: 2000 x 1200 is landscape
// on a tablet but portrait on a phone, and a square window is portrait on both.
bool UsesPortraitCalendar() {
    const glm::ivec2 size = engine::Window::FullSize();
    return size.y >= size.x || !DeviceInfo::IsDeviceTablet();
}

} // namespace

void CalendarScreen::Describe(engine::Fields& f) {
    NbDialogMono::Describe(f);
    f("window", window)("view", view)("portraitView", portraitView)("landscapeView", landscapeView);
    f("useSolvedSprite", useSolvedSprite)("solvedSprite", solvedSprite)("dateBGImage", dateBGImage);
    f("showPrevMonth", showPrevMonth)("showNextMonth", showNextMonth);
    f("allowCheckButton", allowCheckButton)("destroyOnClose", destroyOnClose);
    f("playButton", playButton)("checkButton", checkButton);
    f.Method("OnPrevMonthClick", this, &CalendarScreen::OnPrevMonthClick);
    f.Method("OnNextMonthClick", this, &CalendarScreen::OnNextMonthClick);
    f.Method("OnPlay", this, &CalendarScreen::OnPlay).Method("OnCheck", this, &CalendarScreen::OnCheck);
    f.Method("OnChalengeBack", this, &CalendarScreen::OnChalengeBack);
    f.Method("Close", this, &CalendarScreen::Close).Method("CloseDelayed", this, &CalendarScreen::CloseDelayed);
}

void CalendarScreen::OnCreate() {
    // Other devices ignore the event, because `UsesPortraitCalendar` keeps them in portrait. An
    // event that arrives before `OnStart` switches the layout but draws no month.
    ScreenOrientationSwitcher::OnOrientationChange.Subscribe(this, [this](bool isVertical) {
        if (DeviceInfo::IsDeviceTablet()) SwitchLayout(isVertical);
    });
    // This screen handles the back key itself, because `Close` must also notify the controller.
    window->OnFinishOpen.Subscribe(this, [this] { window->OverrideCanNativeClose(false); });
}

// The month must be set before `hasStarted`, and `hasStarted` before `SwitchLayout`, whose refresh
// would otherwise return early. Storing the shape in `wasPortrait` keeps the first update from
// refreshing a second time.
void CalendarScreen::OnStart() {
    view->ShowMainPanel(true);
    view->InitView();
    shownMonth = Today().FirstOfMonth();
    hasStarted = true;
    wasPortrait = UsesPortraitCalendar();
    SwitchLayout(wasPortrait);
}

void CalendarScreen::OnUpdate() {
    // The menu's `ScreenOrientationSwitcher` stays in portrait, so the calendar checks the window's shape itself.
    if (const bool isPortrait = UsesPortraitCalendar(); std::exchange(wasPortrait, isPortrait) != isPortrait)
        SwitchLayout(isPortrait);
    // A close press counts only after the window has finished opening.
    if (window->FinishedOpen() && window->ClosePress()) Close();
}

void CalendarScreen::SwitchLayout(bool isVertical) {
    portraitView->SetActive(isVertical);
    landscapeView->SetActive(!isVertical);
    RefreshCalendar();
}

// ---------------------------------------------------------------- the month

ChallengeDate CalendarScreen::Today() {
    return DailyChallengeController::UsesSystemTime() ? ChallengeDate::DeviceToday() : ChallengeDate::Today();
}

// A month before the current UTC month is open throughout. Otherwise the start day, today and the
// days between them are open: with a start on the 5th and today the 12th, that is the 5th to the
// 12th.
bool CalendarScreen::IsOpenDay(ChallengeDate date) const {
    const ChallengeDate start = GameSettings::Instance().StartDate(), today = Today();
    const bool isMonthOver = shownMonth < ChallengeDate::Of(NbGameManager::GetUtcNow()).FirstOfMonth();
    return isMonthOver || date == start || date == today || (start < date && date < today);
}

// Doesn't limit the range itself. The arrows that `RefreshCalendar` shows lead back to the start
// month and forward to the current one.
void CalendarScreen::StepMonth(int by) {
    shownMonth = shownMonth.FirstOfMonth(by);
    RefreshCalendar();
}

void CalendarScreen::RefreshCalendar() {
    if (!hasStarted) return;
    // Stores an empty ranking for a month seen for the first time, before the steps below load it.
    if (!CalendarIOManager::HasMonthRanking(shownMonth)) CalendarIOManager::SaveMonthRanking(shownMonth, {});
    view->ShowMonthYear(fmt::format("{} {}", shownMonth.MonthName(), shownMonth.year));
    ShowCalendar();
    RefreshCellVisualsOnly();
    SelectLastOpenDay();
    view->ShowArrows(GameSettings::Instance().StartDate().FirstOfMonth() < shownMonth,
                     shownMonth < Today().FirstOfMonth());
    onDateChanged(shownMonth);
}

// Cell 0 rarely holds day 1. If the month's first `DayOfWeek()` is 3, `CellOf(1)` is 3, so cells 0
// to 2 get dates 3 to 1 days before the month, and day 30 lands in cell 32.
void CalendarScreen::ShowCalendar() {
    view->HideAllCells();
    for (int index = 0; index < AbstractCalendarView::numViewCells; ++index) {
        const ChallengeDate date = ChallengeDate::Of(shownMonth.Midnight().AddDays(index - CellOf(1)));
        const bool isOwn = date.month == shownMonth.month;
        const bool isShown = isOwn || (date < shownMonth ? showPrevMonth : showNextMonth);
        view->CellObjSetActive(index, isShown);
        view->ForCell(index, [&](CellView& cell) {
            // Hidden cells are cleared too, so they keep no date or active state from the month
            // shown before.
            cell.HideComponents();
            if (!isShown) return;
            cell.SetDate(date.day, dateBGImage);
            // Days of the neighbouring months stay inactive after `HideComponents`. They can show
            // that they are completed, but they can't be chosen.
            if (isOwn) cell.SetActiveCell(IsOpenDay(date));
            else cell.MarkCompleted(CalendarIOManager::GetDayMedal(date) != 0);
        });
    }
}

// Leaves the selection and the dates alone, so it can run without a full refresh. Inactive cells
// are skipped, and day 1 is at index 0 of the ranking.
void CalendarScreen::RefreshCellVisualsOnly() {
    if (!hasStarted) return;
    const CalendarIOManager::MonthRanking medals = CalendarIOManager::LoadMonthRanking(shownMonth);
    for (int day = 1; day <= shownMonth.DaysInMonth(); ++day)
        view->ForCell(CellOf(day), [&, isSolved = medals[day - 1] != 0](CellView& cell) {
            if (!cell.IsActiveCell()) return;
            if (isSolved && useSolvedSprite) cell.UpdateSprite(solvedSprite);
            else cell.MarkCompleted(isSolved);
        });
}

/// Selects the last open day that isn't solved yet, or else the last solved one.
void CalendarScreen::SelectLastOpenDay() {
    // If days 1 to 10 are open and only day 10 is solved, this selects day 9. If all ten are
    // solved, it selects day 10.
    const CalendarIOManager::MonthRanking medals = CalendarIOManager::LoadMonthRanking(shownMonth);
    int lastSolved = 0, lastUnsolved = 0;
    for (int day = 1; day <= shownMonth.DaysInMonth(); ++day)
        if (view->GetCell(CellOf(day)).IsActiveCell()) (medals[day - 1] != 0 ? lastSolved : lastUnsolved) = day;
    // Drops an earlier choice in this month first, so that none remains if no day is open. A
    // choice in another month is kept.
    if (CalendarGameDate::Get().FirstOfMonth() == shownMonth) CalendarGameDate::Clear();
    if (const int day = lastUnsolved != 0 ? lastUnsolved : lastSolved; day != 0) OnCellCick(CellOf(day));
}

// Only days of the displayed month are ever active, so the cell's number can be combined with the
// year and month of `shownMonth`.
void CalendarScreen::OnCellCick(int clickCellIndex) {
    if (!view->GetCell(clickCellIndex).IsActiveCell()) return;
    // The old halo goes off before the new one comes on, so clicking the same cell again leaves
    // its halo visible.
    view->ForCell(std::exchange(cellClickIndex, clickCellIndex), [](CellView& cell) { cell.ShowHalo(false); });
    view->ForCell(cellClickIndex, [](CellView& cell) { cell.ShowHalo(true); });

    const ChallengeDate date{shownMonth.year, shownMonth.month, view->GetCell(cellClickIndex).GetDate()};
    const bool isSolved = CalendarIOManager::GetDayMedal(date) == 1;
    // Exactly one of Play and Check is offered. A solved day still gets Play if `allowCheckButton`
    // is false.
    const bool offersCheck = isSolved && allowCheckButton;
    view->ShowDateSolved(isSolved);
    if (playButton) playButton->SetActive(!offersCheck);
    else view->SetPlayButtonActive(!offersCheck);
    if (checkButton) checkButton->SetActive(offersCheck);
    else view->SetCheckButtonActive(offersCheck);
    DailyChallengeController::Instance().OnNewDateSelected(date);
}

// ---------------------------------------------------------------- customising the look

void CalendarScreen::SetDateBGImage(engine::Picture image) {
    dateBGImage = std::move(image);
    RefreshCalendar();
}

void CalendarScreen::UpdatePlayButtonText(const LocText& text) { view->UpdatePlayButtonText(text); }

void CalendarScreen::UpdateCellColors(const engine::Color& active, const engine::Color& inactive) {
    // Prepares the cells as `OnStart` does, so `InitView` can run more than once for the same
    // view.
    view->InitView();
    for (int index = 0; index < AbstractCalendarView::numViewCells; ++index)
        view->ForCell(index, [&](CellView& cell) { cell.UpdateColors(active, inactive); });
}

// ---------------------------------------------------------------- buttons

void CalendarScreen::OnPlay() {
    DailyChallengeController::Instance().OnPlayClicked();
    Leave();
}

void CalendarScreen::OnCheck() {
    DailyChallengeController::Instance().OnCheckClicked();
    Leave();
}

void CalendarScreen::Close() {
    DailyChallengeController::Instance().OnCloseClicked();
    Leave();
}

// The controller is told at once, and only the window waits. Unlike `Leave`, this closes the
// window whatever `destroyOnClose` says.
void CalendarScreen::CloseDelayed(float time) {
    DailyChallengeController::Instance().OnCloseClicked();
    CallLater(time, [this] { window->FinishClose(); });
}

void CalendarScreen::Leave() {
    if (destroyOnClose && window) window->FinishClose();
}

void CalendarScreen::OnChalengeBack() { view->ShowMainPanel(true); }

// An empty name passes, because `all_of` is true for an empty range. The explicit ranges don't
// depend on the locale, so the bytes of an accented letter in UTF-8 fail.
bool CalendarScreen::IsNameValid(std::string_view name) {
    return std::ranges::all_of(
        name, [](char c) { return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); });
}

bool CalendarScreen::SaveName(const std::string& name) {
    if (!IsNameValid(name)) return false;
    NbPrefs::SetString(KEY_NAME, name);
    return true;
}
