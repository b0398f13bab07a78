/*
 * Stores the two factors of the picture's scale and passes their product to the window, so 0.5 and
 * 0.8 give 0.4 whichever is set last.
 */
#include "game/device/QualitySettings.h"

#include "engine/window/Window.h"

void QualitySettings::SetDpiFactor(float factor) {
    dpiFactor = factor;
    engine::Window::SetResolutionScale(dpiFactor * resolutionScale);
}

void QualitySettings::SetResolutionScale(float scale) {
    resolutionScale = scale;
    engine::Window::SetResolutionScale(dpiFactor * resolutionScale);
}

std::string QualitySettings::QualityName() { return qualityLevel <= 0 ? "Low" : qualityLevel == 1 ? "Medium" : "High"; }
