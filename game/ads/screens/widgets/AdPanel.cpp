/*
 * Raises its object once, at the start, by a banner height worked out from the window's height and
 * the screen's density.
 */
#include "game/ads/screens/widgets/AdPanel.h"

#include "engine/window/Window.h"
#include "game/device/DeviceInfo.h"

#include <cmath>

static const engine::Registered<AdPanel> registeredAdPanel;

int AdPanel::GetBannerHeight(int screenHeight, float dotsPerInch) {
    // At 320 dots per inch the density is 2. A height of 1280 then lies between 800 and 1440,
    // which gives 2 * 50 = 100 pixels.
    const int density = static_cast<int>(std::lrint(dotsPerInch / 160));
    return density * (screenHeight <= 400 * density ? 32 : screenHeight > 720 * density ? 90 : 50);
}

void AdPanel::OnStart() {
    const int height = GetBannerHeight(engine::Window::Size().y, DeviceInfo::dotsPerInch);
    Transform().SetPosition(Transform().Position() + glm::vec3(0, height, 0));
}
