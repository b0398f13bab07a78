#pragma once

#include "game/core/singletons/StrictSingleton.h"

#include <cstdint>

/// Decides how many frames per second the game draws. Can limit them in the menu, while the player saves power, and
/// when nobody has touched the screen for a while.
class FrameRateController : public StrictSingleton<FrameRateController> {
public:
    static constexpr std::int32_t full = 60;

    std::int32_t powersaveFpsCap = 30;
    bool inputCatchAll = true;           ///< If false, only `TrackedAction` keeps the game awake, not any input.
    bool allowAutoSave = false;          ///< If true, power saving turns on when the game stays slow.
    std::int32_t autoSaveThreshold = 50; ///< Frames per second below which the game is slow.
    /// Power saving turns on after this number of slow windows. A window is 60 frames long.
    std::int32_t countBeforeActivation = 15;
    float countResetCooldown = 25; ///< Seconds without a slow window until the count restarts.
    bool allowSleepMode = true;
    std::int32_t secondsUntilSleep = 2;
    std::int32_t sleepFpsCap = 60;
    bool standardMenuFpsCap = true;
    std::int32_t capOnStandardMenu = 30;

    /// Returns the frames per second over the last 60 frames, or 0 before that.
    static float CurrentFrameRate();
    static bool PowerSavingEnabled();
    static bool IsSleeping();
    std::int32_t GetCurrentFpsTarget() const;

    /// Limits every frame rate, for a device that is too hot. 0 means no limit.
    inline static std::int32_t upperBound = 0;
    /// Sets a frame rate that overrides all others (except for `upperBound`) until it is disabled.
    static void SetTempPowersave(bool enabled, std::int32_t frameRate);
    /// Keeps the game awake as if the player had touched the screen, and for `bonusDelay` seconds longer.
    static void TrackedAction(int bonusDelay = 0);

    static engine::Event<> onSleepModeEntered; ///< Raised when the game becomes idle, so that changes are stored.

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    std::int32_t TargetFrameRate() const;
    bool IsIdle() const;
    void SavePowerWhenSlow(float secondsOfWindow);

    std::int32_t target = 0;
    std::int32_t temporaryTarget = 0; ///< 0 if there is none.
    double lastTrackedAction = 0;
    bool asleep = false;
    std::int32_t slowWindows = 0;
    float untilSlowWindowsReset = 0;
};
