#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

/// Swells for a moment and settles again, to say "this has changed".
class Pulse : public engine::Component {
public:
    float scale = 1.25f;
    float seconds = 0.3f;

    /// Begins anew when it is under way.
    void Play();
    void Describe(engine::Fields& f) override;

private:
    engine::Tween swelling;
};
