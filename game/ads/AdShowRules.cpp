/*
 * Runs a fixed chain of checks and returns the first refusal: start-up, the general switch, the
 * wins and the interstitial cooldown. A format that reaches the end gets its bit set, which tells
 * the ad manager not to request it again. A refusal can then be passed to `GetShowAdsDebug`, which
 * turns it into text and stores it for the testers.
 */
#include "game/ads/AdShowRules.h"

#include "engine/core/Log.h"
#include "game/ads/AdPrefs.h"
#include "game/ads/AdStatusTexts.h"
#include "game/core/NbGameManager.h"

AdCheckResult AdShowRules::CanShowAds(AdType type, bool isLoadCheck) {
    if (!NbGameManager::Available()) return AdCheckResult::NbGameManagerNull;
    // This relies on the order of the stages in `LoadingStage`.
    if (NbGameManager::currentStage < LoadingStage::ConnectionCheck) return AdCheckResult::RemoteConfigNotFetched;
    if (status == AdSDKStatus::InitNotCalled) return AdCheckResult::SDKInitNotCalled;
    if (status == AdSDKStatus::InitCalled) return AdCheckResult::SDKInitCalled;

    if (type != AdType::Rewarded) {
        if (!NbGameManager::showAds) return AdCheckResult::ShowAdsFalse;
        // This exit skips the wins, the cooldown and `SetAdLoadedCheck`. The format therefore
        // doesn't count as requested, and `CheckAndRequestAds` asks for it again next time.
        if (!NbGameManager::IsOrganicUser() && !NbGameManager::settings.delayAdsForNonOrganics)
            return AdCheckResult::ShowAds;
    }
    if (!CanAdShowChecksAndroid(type)) return AdCheckResult::PlatformSpecificChecksNotMet;
    // Only showing has to wait. An interstitial may be loaded during the cooldown, so that it can
    // be ready when the pause ends.
    if (const double left = type == AdType::Interstitial && !isLoadCheck ? CooldownSecondsLeft() : 0; left > 0) {
        AdStatusTexts::interstitialStatus = fmt::format("Not showing ad, need to wait {} more sec", left);
        engine::Log::Info("Not showing interstitial ad, need to wait {} more seconds", left);
        return MapCooldownAdCheckWithTimeRemaining(left);
    }
    if (!GameSpecificChecks(type)) return AdCheckResult::GameSpecificChecksNotMet;

    SetAdLoadedCheck(type);
    return AdCheckResult::ShowAds;
}

bool AdShowRules::CanAdShowChecksAndroid(AdType type) {
    if (type != AdType::Banner) return true;
    const RemoteSettings& settings = NbGameManager::settings;
    // A value of -1 means that banners have no limit of their own. With `showAdsLevel` 10, banners
    // need 10 wins for -1, but 3 wins for 3.
    const int needed = settings.showAdsLevelBanners == -1 ? settings.showAdsLevel : settings.showAdsLevelBanners;
    engine::Log::Info("CanAdShowChecksAndroid adtype : {} : count : {} : showAdsLevelBanners :  {}",
                      engine::NameOf(type), AdPrefs::winCount.Get(), needed);
    return AdPrefs::winCount >= needed;
}

bool AdShowRules::GameSpecificChecks(AdType type) {
    if (type != AdType::Interstitial) return true;
    const int needed = NbGameManager::settings.showAdsLevel;
    engine::Log::Info("GameSpecificChecks adtype : {} : count : {} : showAdsLevel :  {}", engine::NameOf(type),
                      AdPrefs::winCount.Get(), needed);
    return AdPrefs::winCount >= needed;
}

double AdShowRules::CooldownSecondsLeft() const {
    const RemoteSettings& settings = NbGameManager::settings;
    const std::int64_t wholeSeconds =
        (NbGameManager::GetUtcNowTicks() - showLastInterstitialTime) / engine::Clock::ticksPerSecond;
    const double pace = NbGameManager::IsIncentUser() ? settings.showAdsTimeMultiplierForIncentUsers : 1;
    // The multiplier makes the clock run faster or slower for incent users. With a pause of 60, 20
    // seconds passed and a multiplier of 1.5, 60 - 30 = 30 seconds are left. The result is zero or
    // negative once the pause is over.
    return settings.timeBetweenInterstitials - static_cast<double>(wholeSeconds) * pace;
}

AdCheckResult AdShowRules::MapCooldownAdCheckWithTimeRemaining(double secondsRemaining) {
    using enum AdCheckResult;
    // The limits must ascend, because the first one that fits wins: 5 seconds give
    // `CoolDownInEffect5`, 12 give `CoolDownInEffect15`, and 41 fit none.
    constexpr std::pair<double, AdCheckResult> steps[] = {{5, CoolDownInEffect5},   {10, CoolDownInEffect10},
                                                          {15, CoolDownInEffect15}, {20, CoolDownInEffect20},
                                                          {30, CoolDownInEffect30}, {40, CoolDownInEffect40}};
    for (const auto& [seconds, result] : steps)
        if (secondsRemaining <= seconds) return result;
    return CoolDownInEffect;
}

std::string AdShowRules::GetShowAdsDebug(AdType type, AdCheckResult reason) const {
    const RemoteSettings& settings = NbGameManager::settings;
    std::string text = fmt::format("{} : ", engine::NameOf(type));
    // This reason and the next are tested before the SDK's status, which would otherwise hide them
    // behind a more general text.
    if (reason == AdCheckResult::RemoteConfigNotFetched) {
        text += "[Remote Config Not Fetched Yet.]";
    } else if (reason == AdCheckResult::NbGameManagerNull) {
        text += "[NbGameManager Not Initialized Yet.]";
    } else if (status != AdSDKStatus::Initialized) {
        text += "[Ad sdk is not initialized yet.]";
    } else if (reason == AdCheckResult::GameSpecificChecksNotMet) {
        text += " [Failed at game specific Checks]";
    } else if (reason == AdCheckResult::PlatformSpecificChecksNotMet) {
        if (!AdPrefs::hasFirstSessionLogic) return text;
        text += fmt::format("[days {}/{}], [games {}/{}]", AdPrefs::DaysSinceFirstDay(), settings.xDaysAdStart,
                            AdPrefs::winCount.Get(), settings.xGamesAdStart);
    } else if (reason == AdCheckResult::ShowAdsFalse) {
        text += fmt::format("[showAds ? {}], ", NbGameManager::showAds);
    }
    // Cooldown results match no branch, so their text is just the format's name. The seconds left
    // are in `interstitialStatus`.
    return AdStatusTexts::canShowAdsStatus = text;
}

bool AdShowRules::IsFirstSession() {
    // Without the manager the answer is a guess, so it isn't stored.
    if (!NbGameManager::Available()) return true;
    if (NbGameManager::IsFirstSession) AdPrefs::hasFirstSessionLogic = true;
    return NbGameManager::IsFirstSession;
}
