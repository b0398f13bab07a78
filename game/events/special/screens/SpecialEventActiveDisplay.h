#pragma once

#include "engine/scene/Component.h"
#include "game/events/special/EventRun.h"

class EventRewardRoad;
class SpecialEventDisplay;

/// The player's run on an event's card: score, deck, rewards, and what the player can do next.
class SpecialEventActiveDisplay : public engine::Component {
public:
    /// Call this again after each change of the run.
    void InitializeActiveSpecialEvent(SpecialEventDisplay& card);

    /// Searches for the opponent of the run's next match, if one is allowed now.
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
    /// Wraps the action of a popup's button, so that it does nothing if the page has been rebuilt before the tap.
    std::function<void()> WhileHere(std::function<void()> action);

    EventRun run;
    engine::Ref<SpecialEventDisplay> parentDisplay;
    engine::Ref<EventRewardRoad> road;
};
