#pragma once

#include "engine/scene/Component.h"

class NbTween;

/// Starts or reverses several animations together, and runs a callback afterwards.
class TweenContainer : public engine::Component {
public:
    using Callback = std::function<void()>;

    std::vector<engine::Ref<NbTween>> tweens;

    // If one of these is called again before its animations have finished, it first runs the callback of the last call.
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
