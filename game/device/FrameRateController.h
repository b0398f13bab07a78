#pragma once

#include "game/core/singletons/StrictSingleton.h"

#include <cstdint>

/// Decides how many frames a second the game draws: fewer in the menu, when the player saves power, and when nobody has
/// touched the screen for a while.
class FrameRateController : public StrictSingleton<FrameRateController> {
public:
    static constexpr std::int32_t full = 60;

    std::int32_t powersaveFpsCap = 30;
    bool inputCatchAll = true;               ///< Any input keeps the game awake; otherwise only `TrackedAction` does.
    bool allowAutoSave = false;              ///< Saves power by itself when the game keeps being slow:
    std::int32_t autoSaveThreshold = 50;     ///< below this many frames a second
    std::int32_t countBeforeActivation = 15; ///< in this many windows of a second
    float countResetCooldown = 25;           ///< that aren't further apart than this many seconds.
    bool allowSleepMode = true;
    std::int32_t secondsUntilSleep = 2;
    std::int32_t sleepFpsCap = 60;
    bool standardMenuFpsCap = true;
    std::int32_t capOnStandardMenu = 30;

    /// Frames a second, measured over the last 60. 0 before that.
    static float CurrentFrameRate();
    static bool PowerSavingEnabled();
    static bool IsSleeping();
    std::int32_t GetCurrentFpsTarget() const;

    /// No rule gets more frames than this, unless it is 0: for a device that is too hot.
    inline static std::int32_t upperBound = 0;
    /// Holds the rate for a while, whatever else speaks for another one.
    static void SetTempPowersave(bool enabled, std::int32_t frameRate);
    /// The player did something; the game stays awake for this many seconds more.
    static void TrackedAction(int bonusDelay = 0);

    static engine::Event<> onSleepModeEntered; ///< What has changed is stored then.

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    std::int32_t TargetFrameRate() const;
    bool IsIdle() const;
    void SavePowerWhenSlow(float secondsOfWindow);

    std::int32_t target = 0;
    std::int32_t temporaryTarget = 0; ///< 0: none.
    double lastTrackedAction = 0;
    bool asleep = false;
    std::int32_t slowWindows = 0;
    float untilSlowWindowsReset = 0;
};
