#pragma once

#include "engine/scene/Component.h"
#include "game/events/special/EventRun.h"

class EventRewardRoad;
class SpecialEventDisplay;

/// The player's run on an event's card: score, deck, reward road, and what he can do next.
class SpecialEventActiveDisplay : public engine::Component {
public:
    /// Also after every change of the run.
    void InitializeActiveSpecialEvent(SpecialEventDisplay& card);

    /// Searches the opponent of the run's next match, or says why not.
    static void StartNextMatch(const EventRun& run);

    void Describe(engine::Fields& f) override;

private:
    void SetEventRoster();
    void UpdateEventPerformanceText();
    void ShowActions();

    void StartSpecialEvent();
    void ContinueSpecialEvent() { StartNextMatch(run); }
    void OpenRoster();
    void RetireFromEvent();
    void FinishButtonClick();
    void RetryButtonClick() { AskRetry("txtCancelBtnLater", {}); }

    void FinishEvent(bool checkRetry);
    void AskRetry(const char* cancelText, std::function<void()> onCancel);
    void ShowWinPopUp(const RewardLine& reward);
    void CloseEventDisplay();
    engine::Routine Celebrate(int wins, bool isWon);
    /// For a popup's button, which may be tapped when the page has been filled anew.
    std::function<void()> WhileHere(std::function<void()> action);

    EventRun run;
    engine::Ref<SpecialEventDisplay> parentDisplay;
    engine::Ref<EventRewardRoad> road;
};
