#pragma once

#include "engine/drawing/Picture.h"
#include "engine/values/Color.h"
#include "game/challenge/ChallengeDate.h"
#include "game/core/texts/LocText.h"
#include "game/ui/framework/NbDialogMono.h"

class AbstractCalendarView;
class NbWindow;

/// The daily challenge's calendar: one month, whose open days can be chosen and played. Its parent is a window of its
/// own, which goes with it.
class CalendarScreen : public NbDialogMono {
public:
    static constexpr const char* KEY_NAME = "Name";

    /// With the first day of each month that is shown.
    inline static engine::Event<ChallengeDate> onDateChanged;

    bool useSolvedSprite = true; ///< A solved day shows `solvedSprite` in place of the cell's mark.
    engine::Picture solvedSprite, dateBGImage;
    bool showPrevMonth = false, showNextMonth = false; ///< Their days fill the rest of the grid.
    bool allowCheckButton = true;                      ///< A solved day offers Check in place of Play.
    bool destroyOnClose = true;
    engine::Ref<engine::SceneObject> playButton, checkButton; ///< In place of those that the layouts have.

    void OnCellCick(int clickCellIndex);
    void OnPrevMonthClick() { StepMonth(-1); }
    void OnNextMonthClick() { StepMonth(1); }
    void OnPlay();
    void OnCheck();
    void OnChalengeBack();
    void Close();
    void CloseDelayed(float time);

    void RefreshCalendar();
    /// Marks the solved days again.
    void RefreshCellVisualsOnly();
    void SetDateBGImage(engine::Picture image);
    void UpdatePlayButtonText(const LocText& text);
    void UpdateCellColors(const engine::Color& active, const engine::Color& inactive);

    /// Only ASCII letters and digits.
    static bool IsNameValid(std::string_view name);
    /// Stores the player's name for the tournament, and answers whether it is valid.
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
    bool wasWindowUpright = true;
    ChallengeDate shownMonth; ///< Its first day.
    int cellClickIndex = 0;
};
