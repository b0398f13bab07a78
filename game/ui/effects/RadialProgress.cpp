/*
 * Counts a percentage up in unscaled time and writes it to the image as a share of 1.
 */
#include "game/ui/effects/RadialProgress.h"

static const engine::Registered<RadialProgress> registeredRadialProgress;

void RadialProgress::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("LoadingBar", LoadingBar)("speed", speed);
}

void RadialProgress::OnEnable() { LoadingBar->fillAmount = currentValue = 0; }

void RadialProgress::OnUpdate() {
    // At a speed of 50, the image is full after 2 seconds and stays so.
    currentValue = std::clamp(currentValue + speed * engine::Time::UnscaledDelta(), 0.0f, 100.0f);
    LoadingBar->fillAmount = currentValue / 100;
}
