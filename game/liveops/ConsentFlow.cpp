/*
 * Runs the consent stage of the start in two steps that share one time limit. `Begin` asks for the
 * region's rules and keeps the pending answer in `region`; `Finish` waits for it and then shows
 * the form, so `Begin` has to run first. Changes of consent reach analytics and ad mediation
 * through a subscription, independent of both steps.
 */
#include "game/liveops/ConsentFlow.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/platform/Prefs.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/RemoteConfig.h"
#include "game/core/utilities/WaitAtMost.h"
#include "game/liveops/StartupTracking.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "services/ads/AdMediation.h"
#include "services/ads/AdNetwork.h"
#include "services/analytics/Analytics.h"
#include "services/consent/Consent.h"

using services::Answer;
using services::Consent;
using services::Nothing;

namespace {

// Both waits of `Finish` share this limit: if the region takes 3 seconds, the form gets the
// remaining 5.
constexpr int longestStage = 8; // seconds

void TellAnalytics() {
    const bool granted = Consent::Instance().AllowsStorage();
    services::Analytics::Instance().SetConsent(granted, granted);
    services::AdMediation::Instance().hasUserConsent = granted;
}

const engine::PermanentSubscription followsConsent(Consent::Instance().onChanged, &TellAnalytics);

std::vector<std::string> ConsentTestDevices() {
    try {
        return engine::FromJson<std::vector<std::string>>(engine::Prefs::GetText(RemoteConfig::consentTestDevicesKey));
    } catch (const std::exception&) { // no settings have been applied yet
        return NbGameManager::settings.umpDebugModeDeviceIdentifiers;
    }
}

// Runs when the form reports back, even if `Finish` has stopped waiting by then. The ad network is
// started only after the services have been told about the consent.
void FormIsGone(const Answer<Nothing>& answer) {
    TellAnalytics();
    StartupTracking::Instance()->UMPConsentComplete(true);
    if (!answer) engine::Log::Warning("Failed to load consent form: {}", answer.error);
    else if (Consent::Instance().canRequestAds) services::AdNetwork::Instance().Initialize({});
    else engine::Log::Warning("The player's consent allows no ads.");
}

} // namespace

void ConsentFlow::Begin() {
    region = services::Ask<Nothing>([](auto done) {
        Consent::Instance().RequestUpdate(ConsentTestDevices(), NbPrefs::GetInt("DebugUMPGeography"), done);
    });
}

void ConsentFlow::OnUMPCompleted() {
    TellAnalytics();
    StartupTracking::Instance()->UMPConsentComplete(true);
}

engine::Routine ConsentFlow::Finish() {
    const double began = engine::Time::Real();
    // Without the region's answer no form is shown. The stage is still marked complete, because
    // the launch event waits for it.
    if (const auto known = co_await WaitAtMost(longestStage, region); !known) {
        engine::Log::Warning("The consent service failed: {}", known.error);
        StartupTracking::Instance()->UMPConsentComplete(false);
        co_return;
    }
    const auto form = services::Ask<Nothing>([](auto done) {
        Consent::Instance().ShowFormIfRequired([done](const Answer<Nothing>& answer) {
            // `done` fills the pending answer that `Finish` waits for; `FormIsGone` does the work
            // that must happen however late the player answers.
            done(answer);
            FormIsGone(answer);
        });
    });
    co_await WaitAtMost(longestStage - static_cast<float>(engine::Time::Real() - began), form);
    // The form is still open, so the stage ends here without an answer. `FormIsGone` reports it
    // again later.
    if (!form->has_value()) StartupTracking::Instance()->UMPConsentComplete(false);
}
