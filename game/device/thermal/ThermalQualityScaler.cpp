/*
 * Follows the thermal state of a `ThermalManager` and applies the quality configured for it:
 * either one quality level, or separate values for resolution, shadows, physics and particles. A
 * state change starts a transition that moves the resolution step by step and applies everything
 * else at its end. Without smooth transitions everything is applied at once. The player's override
 * holds the `Normal` quality and ignores state changes until it is lifted.
 */
#include "game/device/thermal/ThermalQualityScaler.h"

#include "engine/core/Text.h"
#include "engine/scene/Scene.h"
#include "engine/window/Window.h"
#include "engine/world/ParticleSystem.h"
#include "game/device/QualitySettings.h"

#include <cmath>

namespace ThermalManagement {

static const engine::Registered<ThermalQualityScaler> registeredThermalQualityScaler;

void ThermalQualityScaler::Describe(engine::Fields& f) {
    Component::Describe(f);
    // The field names are built from the state names, as in "warningShadowDistance". Renaming a
    // `ThermalState` therefore renames its fields, and `qualities` must keep the order of the
    // enumeration.
    for (std::size_t i = 0; i < qualities.size(); ++i) {
        const std::string state = engine::text::Lower(engine::NameOf(static_cast<ThermalState>(i)));
        f((state + "ResolutionScale").c_str(), qualities[i].resolutionScale);
        f((state + "ShadowDistance").c_str(), qualities[i].shadowDistance);
        f((state + "ParticleMultiplier").c_str(), qualities[i].particleMultiplier);
        f((state + "FixedTimestep").c_str(), qualities[i].fixedTimestep);
        f((state + "QualityLevel").c_str(), qualities[i].qualityLevel);
    }
    f("enableResolutionScaling", enableResolutionScaling)("enableShadowScaling", enableShadowScaling);
    f("enableParticleScaling", enableParticleScaling)("enablePhysicsScaling", enablePhysicsScaling);
    f("useQualityLevels", useQualityLevels)("smoothTransitions", smoothTransitions);
    f("transitionDuration", transitionDuration)("allowUserOverride", allowUserOverride);
    f("thermalManager", thermalManager);
}

void ThermalQualityScaler::OnStart() {
    // A manager assigned in the scene comes first, then the shared instance, then a search. One is
    // created only if all of these fail.
    if (!thermalManager) thermalManager = ThermalManager::Instance();
    if (!thermalManager) thermalManager = engine::SceneManager::FindFirst<ThermalManager>(true);
    if (!thermalManager) {
        engine::Log::Warning("[ThermalQualityScaler] No ThermalManager found. Creating one.");
        thermalManager = engine::SceneObject::Create("ThermalManager")->AddComponent<ThermalManager>();
    }
    thermalManager->OnThermalStateChanged.Subscribe(this, &ThermalQualityScaler::OnThermalStateChanged);
    // The event reports only changes, so the state that already holds is applied by hand.
    OnThermalStateChanged(thermalManager->CurrentState());
}

void ThermalQualityScaler::OnDestroy() { QualitySettings::SetResolutionScale(1); }

void ThermalQualityScaler::SetUserOverride(bool disableScaling) {
    if (!allowUserOverride) return;
    userDisabledScaling = disableScaling;
    // A running transition would otherwise go on and overwrite the quality applied below.
    transition.Stop();
    // Lifting the override applies the manager's present state, which makes up for the changes
    // ignored in the meantime.
    ApplyQualitySettings(disableScaling || !thermalManager ? ThermalState::Normal : thermalManager->CurrentState());
}

void ThermalQualityScaler::OnThermalStateChanged(ThermalState state) {
    if (userDisabledScaling) return;
    // Two transitions at once would set the resolution in turn. The new one starts from the scale
    // that the old one had reached.
    transition.Stop();
    if (smoothTransitions) transition = StartRoutine(Transition(state));
    else ApplyQualitySettings(state);
}

engine::Routine ThermalQualityScaler::Transition(ThermalState state) {
    const float start = currentResolutionScale, target = GetResolutionScaleForState(state);
    // A duration of 0 skips the loop, and with it the division. Going from 1 to 0.8 in 2 seconds,
    // the scale is 0.95 after 0.5 seconds.
    for (float elapsed = 0; elapsed < transitionDuration;) {
        elapsed += engine::Time::UnscaledDelta();
        if (enableResolutionScaling && !useQualityLevels)
            ApplyResolution(std::lerp(start, target, std::min(elapsed / transitionDuration, 1.0f)));
        co_await engine::NextFrame();
    }
    ApplyQualitySettings(state);
}

void ThermalQualityScaler::ApplyQualitySettings(ThermalState state) {
    const Quality& quality = QualityOf(state);
    // A quality level replaces the separate values, so the switches below have no effect in this
    // mode.
    if (useQualityLevels) {
        QualitySettings::qualityLevel = quality.qualityLevel;
    } else {
        if (enableResolutionScaling) ApplyResolution(quality.resolutionScale);
        if (enableShadowScaling) QualitySettings::shadowDistance = quality.shadowDistance;
        if (enablePhysicsScaling) QualitySettings::physicsStep = quality.fixedTimestep;
        // Existing particle systems keep their lower limit until their scene ends.
        if (enableParticleScaling)
            for (engine::ParticleSystem* system : engine::SceneManager::FindAll<engine::ParticleSystem>(true))
                system->most =
                    static_cast<int>(std::lrint(static_cast<float>(system->most) * quality.particleMultiplier));
    }
    OnQualityScaleApplied(state);
    engine::Log::Info("[ThermalQualityScaler] Applied quality settings for state: {}", engine::NameOf(state));
}

/// Every new size redraws all pictures, so small intermediate steps are skipped.
void ThermalQualityScaler::ApplyResolution(float scale) {
    constexpr long smallStep = 10; // pixels
    // Noted even if the step is skipped below, so that the next transition starts from the scale
    // asked for.
    currentResolutionScale = scale;
    const auto widthAt = [](float of) { return std::lrint(static_cast<float>(engine::Window::FullSize().x) * of); };
    // A configured scale is applied however small the step is. Otherwise a transition could stop
    // just short of its target.
    const bool isGoal = std::ranges::count(qualities, scale, &Quality::resolutionScale) > 0;
    // The comparison is with the scale last applied, so skipped steps add up. At a full width of
    // 1920, going from 1 to 0.995 changes 10 pixels and is skipped, while 0.99 changes 19 and is
    // applied.
    if (isGoal || std::abs(widthAt(scale) - widthAt(QualitySettings::ResolutionScale())) > smallStep)
        QualitySettings::SetResolutionScale(scale);
}

} // namespace ThermalManagement
