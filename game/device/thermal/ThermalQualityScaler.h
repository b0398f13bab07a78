#pragma once

#include "game/device/thermal/ThermalManager.h"

#include <array>

namespace ThermalManagement {

/// Reduces the resolution and the number of particles as the device gets hotter.
class ThermalQualityScaler : public engine::Component {
public:
    using ThermalState = ThermalManager::ThermalState;

    /// Layouts name these values by state and kind, such as "warningResolutionScale".
    struct Quality {
        float resolutionScale, shadowDistance, particleMultiplier, fixedTimestep;
        int qualityLevel;
    };
    std::array<Quality, 4> qualities{{{1, 150, 1, 0.02f, 2},
                                      {0.85f, 100, 0.7f, 0.025f, 1},
                                      {0.7f, 50, 0.4f, 0.033f, 0},
                                      {0.6f, 25, 0.2f, 0.05f, 0}}};
    bool enableResolutionScaling = true, enableShadowScaling = true, enableParticleScaling = true;
    bool enablePhysicsScaling = true;
    bool useQualityLevels = false; ///< If true, only the quality level changes, and not the four settings above.
    bool smoothTransitions = true;
    float transitionDuration = 0.5f;
    bool allowUserOverride = true;
    engine::Ref<ThermalManager> thermalManager; ///< If unset, one is found or created.

    engine::Event<ThermalState> OnQualityScaleApplied;

    /// Lets the player keep the full quality, however hot the device gets.
    void SetUserOverride(bool disableScaling);
    bool IsDisabledByUser() const { return userDisabledScaling; }
    float GetResolutionScaleForState(ThermalState state) const { return QualityOf(state).resolutionScale; }

    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnDestroy() override;

private:
    const Quality& QualityOf(ThermalState state) const { return qualities.at(static_cast<std::size_t>(state)); }
    void OnThermalStateChanged(ThermalState state);
    engine::Routine Transition(ThermalState state);
    void ApplyQualitySettings(ThermalState state);
    void ApplyResolution(float scale);

    bool userDisabledScaling = false;
    float currentResolutionScale = 1;
    engine::RoutineHandle transition;
};

} // namespace ThermalManagement
