/*
 * Chooses a frame rate on every update and passes it to the program when it changes. Input and
 * tracked actions push a time stamp forward; once it is old enough, the game counts as idle, which
 * can lower the rate and raises an event that stores the saves. Frame durations fill a ring
 * buffer, and each time it has been refilled, its sum decides whether the game is slow enough to
 * turn power saving on.
 */
#include "game/device/FrameRateController.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/window/Program.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/HabitFields.h"
#include "game/persistence/saves/SaveFileManager.h"

#include <algorithm>
#include <array>
#include <numeric>

using engine::Input;
using engine::Time;

static const engine::Registered<FrameRateController> registeredFrameRateController;
engine::Event<> FrameRateController::onSleepModeEntered;

namespace {

constexpr int lowestSleepRate = 30;

std::array<float, 60> frameTimes{}; // a ring buffer
std::uint64_t framesMeasured = 0;

float SumOfFrames() { return std::accumulate(frameTimes.begin(), frameTimes.end(), 0.0f); }

const engine::PermanentSubscription savesBeforeSleep(FrameRateController::onSleepModeEntered, [] {
    if (SaveFileManager::Available()) SaveFileManager::SaveNow();
});

} // namespace

void FrameRateController::Describe(engine::Fields& f) {
    StrictSingleton::Describe(f);
    f("inputCatchAll", inputCatchAll)("powersaveFpsCap", powersaveFpsCap)("allowAutoSave", allowAutoSave)(
        "autoSaveThreshold", autoSaveThreshold);
    f("countBeforeActivation", countBeforeActivation)("countResetCooldown", countResetCooldown);
    f("allowSleepMode", allowSleepMode)("secondsUntilSleep", secondsUntilSleep)("sleepFpsCap", sleepFpsCap);
    f("standardMenuFpsCap", standardMenuFpsCap)("capOnStandardMenu", capOnStandardMenu);
}

void FrameRateController::OnCreate() {
    StrictSingleton::OnCreate();
    if (sleepFpsCap < lowestSleepRate) {
        engine::Log::Warning("Sleep FPS Cap was set below {0}, so I'm setting it to {0}.", lowestSleepRate);
        sleepFpsCap = lowestSleepRate;
    }
    untilSlowWindowsReset = countResetCooldown;
    // Wheel and keys arrive as events, while the pointer is polled in `OnUpdate`. `inputCatchAll`
    // is read at each event, so it can be changed later without subscribing again.
    Input::onEvent.Subscribe(this, [this](const engine::WindowEvent& event) {
        using Kind = engine::WindowEvent::Kind;
        if (inputCatchAll && (event.kind == Kind::Wheel || event.kind == Kind::KeyDown)) TrackedAction();
    });
}

// Divides the 60 frames by their total time: 1.2 seconds give 50. Until the buffer is full, its
// zeros would make the rate look too high, so the result is 0.
float FrameRateController::CurrentFrameRate() {
    const float sum = SumOfFrames();
    return framesMeasured < frameTimes.size() || sum <= 0 ? 0 : static_cast<float>(frameTimes.size()) / sum;
}

// Without user data, power saving counts as on, so `powersaveFpsCap` applies until the data
// exists.
bool FrameRateController::PowerSavingEnabled() {
    return !UserData::Instance() || UserData::Instance()->PowerSaveEnabled();
}
bool FrameRateController::IsSleeping() { return Available() && Instance()->asleep; }

void FrameRateController::SetTempPowersave(bool enabled, std::int32_t frameRate) {
    engine::Log::Info("TempPowerSave set to {} with frame rate {}{}", enabled, frameRate,
                      Available() ? "" : ", but no instance found");
    if (Available()) Instance()->temporaryTarget = enabled ? frameRate : 0;
}
// A bonus moves the time stamp into the future, and `max` keeps a later touch from shortening it.
// A bonus of 10 at second 100 stores 110. A touch at 101 leaves that, and with `secondsUntilSleep`
// at 2 the game is idle from 112.
void FrameRateController::TrackedAction(int bonusDelay) {
    if (Available()) Instance()->lastTrackedAction = std::max(Instance()->lastTrackedAction, Time::Real() + bonusDelay);
}

bool FrameRateController::IsIdle() const {
    return allowSleepMode && Time::Real() - lastTrackedAction >= secondsUntilSleep;
}

std::int32_t FrameRateController::GetCurrentFpsTarget() const {
    return upperBound > 0 ? std::min(TargetFrameRate(), upperBound) : TargetFrameRate();
}

// The temporary rate comes first, so idling doesn't lower it. The menu's cap takes precedence over
// the one for power saving. Idling can only lower a rate: with 30 in the menu and a sleep cap of
// 60, it stays 30.
std::int32_t FrameRateController::TargetFrameRate() const {
    if (temporaryTarget > 0) return temporaryTarget;
    const bool inMenu = standardMenuFpsCap && engine::SceneManager::ActiveName() == "StandardMenu";
    const std::int32_t awake = inMenu ? capOnStandardMenu : PowerSavingEnabled() ? powersaveFpsCap : full;
    return IsIdle() ? std::min(awake, sleepFpsCap) : awake;
}

void FrameRateController::OnUpdate() {
    // Input is noted before the target is computed, so a touch restores the rate in the same
    // update.
    if (inputCatchAll && (Input::IsPointerHeld() || Input::WasPointerPressed())) TrackedAction();
    frameTimes[framesMeasured++ % frameTimes.size()] = Time::UnscaledDelta();

    const std::int32_t wanted = GetCurrentFpsTarget();
    if (std::exchange(target, wanted) != wanted) {
        engine::Log::Info("[FrameRateController] Setting framerate to {}.", wanted);
        engine::Program::SetFrameRate(wanted);
    }
    const bool wasAsleep = std::exchange(asleep, IsIdle());
    if (asleep && !wasAsleep) onSleepModeEntered();
    if (framesMeasured % frameTimes.size() == 0) SavePowerWhenSlow(SumOfFrames());
}

// A rate held below the usual cap, like 30 in the menu when 60 is usual, says nothing about the
// device's speed. Such windows neither count as slow nor use up the cooldown.
void FrameRateController::SavePowerWhenSlow(float secondsOfWindow) {
    if (!allowAutoSave || target < (PowerSavingEnabled() ? powersaveFpsCap : full)) return;
    untilSlowWindowsReset -= secondsOfWindow;
    // For example, 60 frames in 1.5 seconds are 40 per second, which is slow if the threshold is
    // 50.
    if (static_cast<float>(frameTimes.size()) / secondsOfWindow < static_cast<float>(autoSaveThreshold)) {
        untilSlowWindowsReset = countResetCooldown;
        const bool mayDecide = UserData::Instance() && !UserData::Instance()->userDataInfo.habits.manuallySetPowersave;
        // The increment comes first, so windows are counted even if the player has already
        // decided. Because of `==`, the switch is tried once per count, and further slow windows
        // don't repeat it until the count restarts.
        if (++slowWindows == countBeforeActivation && mayDecide) UserData::Instance()->SetPowerSaveEnabled(true);
    }
    if (untilSlowWindowsReset <= 0) slowWindows = 0;
}
