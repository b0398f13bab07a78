#pragma once

#include "engine/scene/SceneObject.h"
#include "game/tutorial/scripts/TutorialDB.h"

#include <functional>

/// A lesson that is running. It makes one step current at a time, runs its events, and stores how far it has come.
class MenuTutorial : public std::enable_shared_from_this<MenuTutorial> {
public:
    using Subject = engine::Ref<engine::SceneObject>; ///< The window that came with the player's action, if any.

    MenuTutorial(std::shared_ptr<const TutorialDB> tutorial, int firstStep);

    const TutorialDB& Script() const { return *tutorial; }
    /// None before the first advance.
    const TutorialDB::TutorialStep* CurrentStep() const { return currentStep; }
    bool IsOver() const { return isOver; }
    /// It is about to show something, or to go on: the player has nothing to do.
    bool IsBetweenSteps() const;

    bool isVisual = false;
    bool stepBeganInMenu = false;
    int savedTime = 0; ///< Seconds until the chest that it has shown is unlocked.

    void AdvanceTutorial(Subject subject = {});
    /// The automatic events of the current step, once more.
    void RunEvents(Subject subject = {});
    void Update();
    void CheckContinueAction(MenuTutorialStep action, Subject subject);

    /// It will begin again at its stored step.
    void CancelTutorial();
    /// The player can't do what this step waits for. The lesson goes on where it could also begin in a new menu.
    void SkipStep();
    /// Ends it here, and stores this step.
    void LeaveAt(int step);
    /// The first step of the next section.
    int GetNextEndPoint() const;

    // ------------------------------------------------ for events

    /// Runs once, when the step ends in any way.
    void OnAdvance(std::function<void()> cleanUp) { cleanUps.push_back(std::move(cleanUp)); }
    /// Runs after so many seconds, unless the step has ended.
    void Later(float seconds, std::function<void()> call) { timers.push_back({seconds, std::move(call)}); }

private:
    struct Timer {
        float seconds = 0;
        std::function<void()> call;
        bool keepsPlayerWaiting = false;
        bool outlivesStep = false; ///< It runs early rather than never.
    };
    struct EventState {
        int numActions = 0;
        bool triggered = false;
    };

    void Run(std::size_t eventIndex, Subject subject);
    void Continue(Subject subject);
    void DelayedAdvance(Subject subject);
    void EndTutorialSection();
    void EndStep();
    void TriggerCallbacks();
    void RunTimers(float seconds);

    std::shared_ptr<const TutorialDB> tutorial;
    const TutorialDB::TutorialStep* currentStep = nullptr;
    int stepIndex; ///< Of the next step.
    std::vector<EventState> events;
    std::vector<std::function<void()>> cleanUps;
    std::vector<Timer> timers;
    float tapDelayTimer = 0;
    bool isAdvancing = false; ///< A second tap in the meantime skips no step.
    bool isOver = false;
};
