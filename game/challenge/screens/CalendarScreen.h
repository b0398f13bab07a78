#pragma once

#include "engine/drawing/Picture.h"
#include "engine/values/Color.h"
#include "game/challenge/ChallengeDate.h"
#include "game/core/texts/LocText.h"
#include "game/ui/framework/NbDialogMono.h"

class AbstractCalendarView;
class NbWindow;

/// The calendar of the daily challenge. It shows one month, whose open days the player can choose.
class CalendarScreen : public NbDialogMono {
public:
    static constexpr const char* KEY_NAME = "Name";

    /// Raised with the first day of the displayed month when the calendar is refreshed.
    inline static engine::Event<ChallengeDate> onDateChanged;

    /// Whether solved days of the displayed month show `solvedSprite` instead of the cell's mark.
    bool useSolvedSprite = true;
    engine::Picture solvedSprite, dateBGImage;
    bool showPrevMonth = false, showNextMonth = false; ///< Whether days of these months fill the rest of the grid.
    bool allowCheckButton = true;                      ///< For solved days, shows the Check button instead of Play.
    bool destroyOnClose = true;
    engine::Ref<engine::SceneObject> playButton, checkButton; ///< If set, used instead of the layouts' own buttons.

    void OnCellCick(int clickCellIndex);
    void OnPrevMonthClick() { StepMonth(-1); }
    void OnNextMonthClick() { StepMonth(1); }
    void OnPlay();
    void OnCheck();
    void OnChalengeBack();
    void Close();
    void CloseDelayed(float time);

    void RefreshCalendar();
    /// Updates which days are marked as solved.
    void RefreshCellVisualsOnly();
    void SetDateBGImage(engine::Picture image);
    void UpdatePlayButtonText(const LocText& text);
    void UpdateCellColors(const engine::Color& active, const engine::Color& inactive);

    /// Returns whether the name consists only of ASCII letters and digits.
    static bool IsNameValid(std::string_view name);
    /// Stores the player's name for the tournament. Returns false if it is invalid.
    static bool SaveName(const std::string& name);

    void OnAndroidBackButtonPressed() override { Close(); }
    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    static ChallengeDate Today();
    bool IsOpenDay(ChallengeDate date) const;
    int CellOf(int day) const { return shownMonth.Midnight().DayOfWeek() + day - 1; }
    void StepMonth(int by);
    void ShowCalendar();
    void SelectLastOpenDay();
    void SwitchLayout(bool isVertical);
    void Leave();

    engine::Ref<NbWindow> window;
    engine::Ref<AbstractCalendarView> view;
    engine::Ref<engine::SceneObject> portraitView, landscapeView;

    bool hasStarted = false;
    bool wasPortrait = true;
    ChallengeDate shownMonth; ///< The first day of the month.
    int cellClickIndex = 0;
};
