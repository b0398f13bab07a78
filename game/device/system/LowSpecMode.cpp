/*
 * Switches off the flag's component and two shadows once, when the scene object starts, unless the
 * device counts as high-end.
 */
#include "game/device/system/LowSpecMode.h"

#include "game/core/NbGameManager.h"
#include "game/device/DeviceInfo.h"

static const engine::Registered<LowSpecMode> registeredLowSpecMode;

void LowSpecMode::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("flag", flag)("ball_shadow", ball_shadow)("goal_keeper_shadow", goal_keeper_shadow);
}

void LowSpecMode::OnStart() {
    engine::Log::Info("Checking for low spec mode...");
    // Without a game manager nothing is changed, even on a weak device.
    if (!NbGameManager::Available() || DeviceInfo::isHighEndDevice) return;
    engine::Log::Info("Low Spec Mode enabled");
    // Each reference may be empty, so a scene can leave out what it lacks.
    if (flag) flag->SetEnabled(false);
    for (const auto& shadow : {ball_shadow, goal_keeper_shadow})
        if (shadow) shadow->SetActive(false);
}
