/*
 * Declares a calendar view that consists of other calendar views, so that code with an
 * `AbstractCalendarView` needn't know how many panels it drives.
 */
#pragma once

#include "game/challenge/screens/AbstractCalendarView.h"

/// Forwards all calls to several views. `GetCell` returns the first view's cell.
class ViewCollection : public AbstractCalendarView {
public:
    void ShowMainPanel(bool isCalendar) override;
    void InitView() override;
    void HideAllCells() override;
    void CellObjSetActive(int index, bool isActive) override;
    void ShowMonthYear(const std::string& info) override;
    void ShowArrows(bool isPrev, bool isNext) override;
    void ShowDateSolved(bool solved) override;
    void ShowRankingPanel(const CalendarRankingPanel::Standing& standing) override;
    void InitTournamentManager(std::function<void()> onBack, std::function<void()> onPlay, bool hasMedal) override;
    void SetPlayButtonActive(bool active) override;
    void SetCheckButtonActive(bool active) override;
    void UpdatePlayButtonText(const LocText& text) override;
    void ForCell(int index, const std::function<void(CellView&)>& change) override;
    // Throws `std::logic_error` if the collection is empty, because there is no cell to refer to.
    const CellView& GetCell(int index) const override;

    void Describe(engine::Fields& f) override;

private:
    // Calls reach the views in this order, and the first one also supplies the result of
    // `GetCell`.
    std::vector<engine::Ref<AbstractCalendarView>> collection;
};
