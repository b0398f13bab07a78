#pragma once

#include "game/core/singletons/SceneSingleton.h"

/// Lets the game run faster or slower for a while, for instance to catch up after a pause in the background.
class TimescaleManager : public SceneSingleton<TimescaleManager> {
public:
    /// For so many real seconds. A second request never makes the time shorter, and the latest speed holds.
    void SetTemporaryTimescale(float timescale, float duration);
    void EndTemporaryTimescale();

    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Routine Begin(float timescale, float duration);

    float temporaryTimescale = 1;
    float timer = 0; ///< Real seconds left.
};
