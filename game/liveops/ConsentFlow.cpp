#include "game/liveops/ConsentFlow.h"

#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "game/core/boot/AtMost.h"
#include "game/liveops/StartupTracking.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "services/ads/AdNetwork.h"
#include "services/analytics/Analytics.h"
#include "services/consent/Consent.h"

using services::Answer;
using services::Consent;
using services::Nothing;

namespace {

constexpr int longestStage = 8; // seconds

void TellAnalytics() {
    const Consent& consent = Consent::Instance();
    const bool asked = consent.status == Consent::Status::Required || consent.status == Consent::Status::Obtained;
    const bool granted = consent.status == Consent::Status::NotRequired || (asked && consent.purposeConsents.starts_with('1'));
    services::Analytics::Instance().SetConsent(granted, granted);
}

void FormIsGone(const Answer<Nothing>& answer) {
    TellAnalytics();
    StartupTracking::Instance()->UMPConsentComplete(true);
    if (!answer) engine::Log::Warning("Failed to load consent form: {}", answer.error);
    else if (Consent::Instance().canRequestAds) services::AdNetwork::Instance().Initialize({});
    else engine::Log::Warning("The player's consent allows no ads.");
}

} // namespace

void ConsentFlow::Begin() {
    Consent::Instance().RequestUpdate(
        NbGameManager::settings.umpDebugModeDeviceIdentifiers, NbPrefs::GetInt("DebugUMPGeography"),
        [state = state](const Answer<Nothing>& answer) {
            if (!answer) engine::Log::Warning("The consent service failed: {}", answer.error);
            state->known = true;
            state->failed = !answer;
        });
}

engine::Routine ConsentFlow::Finish() {
    const auto now = state;
    const double began = engine::Time::Real();
    const auto isKnown = [now] { return now->known; };
    co_await AtMost(longestStage, isKnown);
    if (!now->known || now->failed) {
        StartupTracking::Instance()->UMPConsentComplete(false);
        co_return;
    }
    Consent::Instance().ShowFormIfRequired([now](const Answer<Nothing>& answer) {
        now->over = true;
        FormIsGone(answer);
    });
    const auto isOver = [now] { return now->over; };
    co_await AtMost(longestStage - static_cast<float>(engine::Time::Real() - began), isOver);
    if (!now->over) StartupTracking::Instance()->UMPConsentComplete(false);
}
