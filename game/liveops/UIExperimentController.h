#pragma once

/// Lets live operations switch off four small effects of the match's screen, all together.
namespace UIExperimentController {

enum class UIEffect { UpgradeShine = 0, StarPulse = 1, HammerPulse = 2, BuildShine = 3 };

bool CanPlayEffect(UIEffect effect);

} // namespace UIExperimentController
