#pragma once

/// Lets operators switch off four small effects of the match's screen, all at once.
namespace UIExperimentController {

enum class UIEffect { UpgradeShine = 0, StarPulse = 1, HammerPulse = 2, BuildShine = 3 };

bool CanPlayEffect(UIEffect effect);

} // namespace UIExperimentController
