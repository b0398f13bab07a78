#pragma once

#include "game/challenge/screens/CalendarRankingPanel.h"

class CellView;

/// What the calendar is displayed on: a single layout, or several that always show the same.
class AbstractCalendarView : public engine::Component {
public:
    static constexpr int numViewCells = 42; ///< Six weeks, starting on Sundays.

    /// Only the first call has an effect.
    virtual void InitView() = 0;
    virtual void ShowMainPanel(bool isCalendar) = 0;

    virtual void HideAllCells() = 0;
    virtual void CellObjSetActive(int index, bool isActive) = 0;
    /// Applies the change to this cell in every layout.
    virtual void ForCell(int index, const std::function<void(CellView&)>& change) = 0;
    virtual const CellView& GetCell(int index) const = 0;

    /// `info` is in English, such as "March 2025". The view translates it.
    virtual void ShowMonthYear(const std::string& info) = 0;
    virtual void ShowArrows(bool isPrev, bool isNext) = 0;
    virtual void ShowDateSolved(bool solved) = 0;
    virtual void SetPlayButtonActive(bool active) = 0;
    virtual void SetCheckButtonActive(bool active) = 0;
    virtual void UpdatePlayButtonText(const LocText& text) = 0;

    // These fill the tournament's panels, which the calendar never shows.
    virtual void ShowRankingPanel(const CalendarRankingPanel::Standing& standing) = 0;
    virtual void InitTournamentManager(std::function<void()> onBack, std::function<void()> onPlay, bool hasMedal) = 0;
};
