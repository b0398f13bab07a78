/*
 * Takes a lesson through its steps. AdvanceTutorial cleans up the old step, makes the next one
 * current and runs its automatic events. Update then handles taps and timers, and
 * CheckContinueAction counts the player's actions, until one of them leads back to
 * AdvanceTutorial. An event can end the step or the whole lesson while it runs, so loops compare
 * `currentStep` and `isOver` again after each one. AdvanceTutorial has to come before the first
 * Update, which reads `currentStep` unchecked.
 */
#include "game/tutorial/lessons/MenuTutorial.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "game/persistence/record/fields/TutorialProgress.h"
#include "game/tutorial/lessons/LessonEffects.h"
#include "game/tutorial/lessons/MenuTutorialController.h"

// The step may equal the step count: with 5 steps, 7 becomes 5, and the first advance then stores
// the lesson as done.
MenuTutorial::MenuTutorial(std::shared_ptr<const TutorialDB> script, int firstStep)
    : tutorial(std::move(script)), stepIndex(std::clamp(firstStep, 0, tutorial->StepCount())) {
    isVisual = stepIndex < tutorial->StepCount() && tutorial->tutorialSteps[stepIndex].VisualStep;
}

bool MenuTutorial::IsBetweenSteps() const {
    return isAdvancing || std::ranges::any_of(timers, &Timer::keepsPlayerWaiting);
}

// ---------------------------------------------------------------- starting a step

void MenuTutorial::AdvanceTutorial(Subject subject) {
    if (stepIndex >= tutorial->StepCount()) return LeaveAt(TutorialProgress::done);
    EndStep();
    // The clean-ups and timers that EndStep runs may have ended the lesson.
    if (isOver) return;
    currentStep = &tutorial->tutorialSteps[stepIndex];
    // Stored before the increment, so the lesson resumes at this step and not after it. From the
    // next line on, `stepIndex` is one past the current step.
    if (currentStep->TutorialCheckpoint) MenuTutorialController::StoreProgress(tutorial->TutorialID, stepIndex);
    ++stepIndex;
    stepBeganInMenu = MenuTutorialController::IsInMenu();
    if (currentStep->VisualStep) MenuTutorialController::onVisualStep();

    // Remembers the step, because its events may already have moved the lesson on; continuing then
    // would skip a step.
    const TutorialDB::TutorialStep* begun = currentStep;
    RunEvents(subject);
    // A gift and the progress past it must be saved together.
    if (!isOver && currentStep == begun && begun->continueAction == MenuTutorialStep::Automatic) Continue({});
}

void MenuTutorial::RunEvents(Subject subject) {
    const TutorialDB::TutorialStep* step = currentStep;
    events.assign(step->tutorialEvents.size(), {});
    for (std::size_t i = 0; i < step->tutorialEvents.size() && !isOver && currentStep == step; ++i)
        if (step->tutorialEvents[i].requiredAction == MenuTutorialStep::Automatic) Run(i, subject);
}

void MenuTutorial::Run(std::size_t eventIndex, Subject subject) {
    const TutorialDB::TutorialEvent& event = currentStep->tutorialEvents[eventIndex];
    // A repeatable event is never marked. With a required count of 2, it runs on the second
    // matching action and on each one after it.
    events[eventIndex].triggered = !event.repeatable;
    if (event.triggersCallbacks) TriggerCallbacks();
    const bool isDelayed = event.eventDelay > 0;
    engine::Log::Info("Tutorial Event Triggered{}: {}", isDelayed ? "" : " (no delay)",
                      engine::NameOf(event.eventType));

    const auto apply = [this, &event, subject] {
        LessonEffects::HandleEventParameters({*this, event, event.eventParams, subject});
    };
    const bool showsSomething = LessonEffects::IsOnScreen(event.eventType);
    // A delayed screen effect keeps the player waiting and is dropped if the step ends first.
    // Another effect doesn't, and still runs when the step ends.
    if (isDelayed) timers.push_back({event.eventDelay, apply, showsSomething, !showsSomething});
    else apply();
}

// ---------------------------------------------------------------- running a step

void MenuTutorial::Update() {
    const float seconds = engine::Time::UnscaledDelta();
    if (currentStep->continueAction == MenuTutorialStep::Tap && (tapDelayTimer += seconds) > currentStep->tapDelay &&
        std::ranges::any_of(engine::Input::Pointers(), [](const auto& finger) { return finger.buttons[0].pressed; }))
        DelayedAdvance({});
    RunTimers(seconds);
}

void MenuTutorial::RunTimers(float seconds) {
    // Counts down all timers first, then runs the due ones from the earliest: after 0.3 seconds, a
    // timer of 0.1 runs before one of 0.2.
    for (Timer& timer : timers) timer.seconds -= seconds;
    while (!timers.empty()) { // one at a time, because each may end the step and remove the others
        const auto next = std::ranges::min_element(timers, {}, &Timer::seconds);
        if (next->seconds >= 0) return;
        // Moved out and erased before the call, since the call may change `timers` and invalidate
        // the iterator.
        const auto call = std::move(next->call);
        timers.erase(next);
        call();
    }
}

void MenuTutorial::CheckContinueAction(MenuTutorialStep action, Subject subject) {
    const TutorialDB::TutorialStep* step = currentStep;
    const auto isCurrent = [&] { return step != nullptr && !isOver && currentStep == step; };
    for (std::size_t i = 0; isCurrent() && i < events.size(); ++i) {
        const TutorialDB::TutorialEvent& event = step->tutorialEvents[i];
        // The count rises only for a matching action, since the comparison comes first.
        if (event.requiredAction == action && ++events[i].numActions >= event.requiredActionCount &&
            !events[i].triggered)
            Run(i, subject);
    }
    if (!isCurrent()) return;
    // If one action is set both to continue and to cancel, continuing wins.
    if (action == step->continueAction) Continue(subject);
    else if (action == step->cancelAction) CancelTutorial();
}

// ---------------------------------------------------------------- ending a step

void MenuTutorial::Continue(Subject subject) {
    if (currentStep->EndTutorialSection) EndTutorialSection();
    else DelayedAdvance(subject);
}

void MenuTutorial::DelayedAdvance(Subject subject) {
    // Ignores further requests until EndStep clears the flag, even while the delay is running.
    if (std::exchange(isAdvancing, true)) return;
    if (currentStep->continueDelay > 0)
        Later(currentStep->continueDelay, [this, subject] { AdvanceTutorial(subject); });
    else AdvanceTutorial(subject);
}

void MenuTutorial::EndTutorialSection() {
    // `stepIndex` already points past the section's last step, so the lesson can resume there.
    // Progress is stored and the lesson over before follow-ups are raised.
    LeaveAt(stepIndex < tutorial->StepCount() ? stepIndex : TutorialProgress::done);
    MenuTutorialController::Raise(TriggerTiming::FollowUp, {{tutorial->TutorialID}});
}

void MenuTutorial::SkipStep() {
    engine::Log::Warning("The lesson {} skips step {}", tutorial->name, stepIndex - 1);
    const auto begin = tutorial->tutorialSteps.begin(), end = tutorial->tutorialSteps.end();
    // Looks only at steps after the current one. If step 2 is skipped and 4 is the next with a
    // timing, 4 is stored; if none has one, the lesson is done.
    const auto next =
        std::find_if(begin + stepIndex, end, [](const auto& step) { return !step.triggerTimings.empty(); });
    LeaveAt(next != end ? static_cast<int>(next - begin) : TutorialProgress::done);
    MenuTutorialController::onClearUIElements();
    MenuTutorialController::Raise(TriggerTiming::StandardMenu);
}

void MenuTutorial::LeaveAt(int step) {
    MenuTutorialController::StoreProgress(tutorial->TutorialID, step);
    CancelTutorial();
}

void MenuTutorial::CancelTutorial() {
    // The flag is set before the clean-up, so a clean-up that cancels again doesn't start a second
    // one.
    if (!std::exchange(isOver, true)) EndStep();
}

void MenuTutorial::EndStep() {
    // The list is emptied before the calls, so a timer that they add doesn't disturb this loop.
    for (const Timer& timer : std::exchange(timers, {}))
        if (timer.outlivesStep) timer.call();
    isAdvancing = true; // actions that the clean-ups report must not continue the lesson
    TriggerCallbacks();
    isAdvancing = false;
    tapDelayTimer = 0;
}

void MenuTutorial::TriggerCallbacks() {
    // Taking the list out first makes each clean-up run once, even if one of them leads back here.
    // An exception is logged, and the rest still run.
    for (const auto& cleanUp : std::exchange(cleanUps, {})) {
        try {
            cleanUp();
        } catch (...) {
            engine::Log::CurrentException("Cleaning up after " + tutorial->name);
        }
    }
}

int MenuTutorial::GetNextEndPoint() const {
    // Starts at the current step, so if step 3 is current and ends its section, the result is 4.
    // Before the first step this index is -1, which the loop passes over.
    for (int step = stepIndex - 1; step < tutorial->StepCount(); ++step)
        if (step >= 0 && tutorial->tutorialSteps[step].EndTutorialSection) return step + 1;
    return tutorial->StepCount();
}
