/*
 * Runs one operation on all listed animations at once, and calls back after the longest duration
 * among them. Playing and undoing each keep their own timer and pending callback, so starting one
 * doesn't cancel the other's.
 */
#include "game/ui/tweens/TweenContainer.h"

#include "game/ui/tweens/NbTween.h"

static const engine::Registered<TweenContainer> registeredTweenContainer;

void TweenContainer::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("tweens", tweens);
    f.Method("PlayTweens", this, &TweenContainer::Play).Method("UndoTweens", this, &TweenContainer::Undo);
}

void TweenContainer::PlayTweens(Callback tweensFinishedCallback) {
    Begin(playing, &NbTween::StartTween, std::move(tweensFinishedCallback));
}

void TweenContainer::UndoTweens(Callback tweensFinishedCallback) {
    Begin(undoing, &NbTween::UndoTween, std::move(tweensFinishedCallback)); // `delayTime` only delays the callback
}

void TweenContainer::Begin(Run& run, void (NbTween::*operation)(), Callback done) {
    const auto settle = [&run] {
        // The callback is taken out of the run before it is called, so the same one can't run
        // twice.
        if (const Callback owed = std::exchange(run.owed, {})) owed();
    };
    // The old timer must stop first, or it would run the new callback too early.
    run.waiting.Stop();
    settle();
    run.owed = std::move(done);
    float longest = 0;
    for (const auto& member : tweens) {
        ((*member).*operation)();
        // Durations of 0.3 and 0.8 seconds give a wait of 0.8; an empty list gives 0.
        longest = std::max(longest, member->GetTweenDuration());
    }
    run.waiting = CallLaterInRealTime(longest, settle);
}
