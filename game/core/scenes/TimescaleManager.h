#pragma once

#include "game/core/singletons/SceneSingleton.h"

/// Runs the game faster or slower for a while, for example to catch up after a pause in the background.
class TimescaleManager : public SceneSingleton<TimescaleManager> {
public:
    /// Sets the speed for `duration` real seconds. Later requests change the speed, but never shorten the time left.
    void SetTemporaryTimescale(float timescale, float duration);
    void EndTemporaryTimescale();

    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Routine Begin(float timescale, float duration);

    float temporaryTimescale = 1;
    float timer = 0; ///< Real seconds left.
};
