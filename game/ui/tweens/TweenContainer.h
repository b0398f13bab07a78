#pragma once

#include "engine/scene/Component.h"

class NbTween;

/// Starts or undoes several animations together, and calls back when the longest is over.
class TweenContainer : public engine::Component {
public:
    using Callback = std::function<void()>;

    std::vector<engine::Ref<NbTween>> tweens;

    // Asked again meanwhile, each calls the callback that it still owes at once.
    void PlayTweens(Callback tweensFinishedCallback = {});
    void UndoTweens(Callback tweensFinishedCallback = {});

    void Describe(engine::Fields& f) override;

private:
    struct Run {
        engine::RoutineHandle waiting;
        Callback owed;
    };
    void Begin(Run& run, void (NbTween::*operation)(), Callback done);
    void Play() { PlayTweens(); }
    void Undo() { UndoTweens(); }

    Run playing, undoing;
};
