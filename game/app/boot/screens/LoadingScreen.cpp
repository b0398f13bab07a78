#include "game/app/boot/screens/LoadingScreen.h"

#include "engine/core/Random.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/LoadingProgress.h"
#include "game/core/texts/StartText.h"
#include "game/core/time/NetworkInfo.h"

#include <algorithm>
#include <cmath>

using engine::Time;

static const engine::Registered<LoadingScreen> registeredLoadingScreen;

namespace {
constexpr double dotSeconds = 0.5; // until the next dot appears behind "Loading"
constexpr float barSpeed = 6;      // how fast the bar approaches its goal, per second
} // namespace

void LoadingScreen::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("loadingText", loadingText)("tipText", tipText)("versionText", versionText)("bar", bar)("tips", tips);
}

void LoadingScreen::OnCreate() {
    LoadingProgress::OnChange.Subscribe(this, &LoadingScreen::UpdateProgress);
    loading = StartText("txtLoading", "Loading");
    contacting = StartText("txtContactingServers", "Contacting Servers...");
    if (!tips.empty()) {
        const auto drawn = engine::Random::Decoration().Range(0, static_cast<std::int32_t>(tips.size()));
        tipText->SetText(StartText(tips[static_cast<std::size_t>(drawn)].c_str(), ""));
    }
    versionText->SetText("v " + NbGameManager::AppVersion);
}

void LoadingScreen::UpdateProgress(float progress, const std::string& text) {
    wanted = std::clamp(progress, wanted, 1.0f);
    saysLoading = text.empty();
    if (!text.empty()) loadingText->SetText(text);
}

std::string LoadingScreen::LoadingWithDots() const {
    return loading + std::string(static_cast<std::size_t>(std::fmod(Time::Real() / dotSeconds, 4)), '.');
}

void LoadingScreen::OnUpdate() {
    if (saysLoading) loadingText->SetText(NetworkInfo::InternetReachable() ? LoadingWithDots() : contacting);
    shown += (wanted - shown) * std::min(1.0f, barSpeed * Time::UnscaledDelta());
    bar->SetValueSilently(shown);
}
