#pragma once

#include "engine/scene/SceneObject.h"
#include "game/tutorial/scripts/TutorialDB.h"

#include <functional>

/// A running lesson. It makes one step current at a time, runs the step's events, and stores the player's progress.
class MenuTutorial : public std::enable_shared_from_this<MenuTutorial> {
public:
    using Subject = engine::Ref<engine::SceneObject>; ///< The window that the player's action happened in, if any.

    MenuTutorial(std::shared_ptr<const TutorialDB> tutorial, int firstStep);

    const TutorialDB& Script() const { return *tutorial; }
    /// Returns nullptr before the first step has started.
    const TutorialDB::TutorialStep* CurrentStep() const { return currentStep; }
    bool IsOver() const { return isOver; }
    /// Returns whether the lesson is about to show something or to continue, while the player has nothing to do.
    bool IsBetweenSteps() const;

    bool isVisual = false;
    bool stepBeganInMenu = false;
    int savedTime = 0; ///< Seconds that the chest in the lesson takes to unlock, plus one.

    void AdvanceTutorial(Subject subject = {});
    /// Runs the automatic events of the current step.
    void RunEvents(Subject subject = {});
    void Update();
    void CheckContinueAction(MenuTutorialStep action, Subject subject);

    /// Ends the lesson, but keeps its stored progress.
    void CancelTutorial();
    /// Ends the lesson because the player can't do what its step waits for. If a later step has a timing, the lesson
    /// starts again there.
    void SkipStep();
    /// Ends the lesson, and stores `step` as the player's progress.
    void LeaveAt(int step);
    /// Returns the index of the first step after the current section.
    int GetNextEndPoint() const;

    // ------------------------------------------------ for the effects of events

    /// Runs `cleanUp` once: when the step ends in any way, or earlier if an event has `triggersCallbacks`.
    void OnAdvance(std::function<void()> cleanUp) { cleanUps.push_back(std::move(cleanUp)); }
    /// Runs `call` after this many seconds, unless the step has ended by then.
    void Later(float seconds, std::function<void()> call) { timers.push_back({seconds, std::move(call)}); }

private:
    struct Timer {
        float seconds = 0;
        std::function<void()> call;
        bool keepsPlayerWaiting = false;
        bool outlivesStep = false; ///< If the step ends early, `call` runs then, instead of never.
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
    int stepIndex; ///< Index of the next step.
    std::vector<EventState> events;
    std::vector<std::function<void()>> cleanUps;
    std::vector<Timer> timers;
    float tapDelayTimer = 0;
    bool isAdvancing = false; ///< Keeps a second tap from skipping a step.
    bool isOver = false;
};
