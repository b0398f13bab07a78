#pragma once

#include "game/challenge/screens/CalendarRankingPanel.h"

class CellView;

/// What the calendar draws on: one layout, or several that are kept alike.
class AbstractCalendarView : public engine::Component {
public:
    static constexpr int numViewCells = 42; ///< Six weeks that begin on Sunday.

    /// Only the first call does anything.
    virtual void InitView() = 0;
    virtual void ShowMainPanel(bool isCalendar) = 0;

    virtual void HideAllCells() = 0;
    virtual void CellObjSetActive(int index, bool isActive) = 0;
    /// Changes this cell in every layout.
    virtual void ForCell(int index, const std::function<void(CellView&)>& change) = 0;
    virtual const CellView& GetCell(int index) const = 0;

    /// "March 2025", in English; the view translates it.
    virtual void ShowMonthYear(const std::string& info) = 0;
    virtual void ShowArrows(bool isPrev, bool isNext) = 0;
    virtual void ShowDateSolved(bool solved) = 0;
    virtual void SetPlayButtonActive(bool active) = 0;
    virtual void SetCheckButtonActive(bool active) = 0;
    virtual void UpdatePlayButtonText(const LocText& text) = 0;

    // These fill the tournament's side of the view, which the calendar never turns to.
    virtual void ShowRankingPanel(const CalendarRankingPanel::Standing& standing) = 0;
    virtual void InitTournamentManager(std::function<void()> onBack, std::function<void()> onPlay, bool hasMedal) = 0;
};
