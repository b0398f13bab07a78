#pragma once

#include "engine/tween/Easing.h"
#include "game/core/singletons/SceneSingleton.h"

/// How the elements of a scene move when the screen is rotated. Scenes without this component use these defaults.
class OrientationTransitionData : public SceneSingleton<OrientationTransitionData> {
public:
    struct Timing {
        float seconds = 0.3f;
        engine::Easing curve = engine::Ease::InOutQuad;
    };
    static Timing Current() { return Available() ? Instance()->timing : Timing(); }

    void Describe(engine::Fields& f) override;

private:
    Timing timing;
};
