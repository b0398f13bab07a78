#pragma once

enum class AdType { Banner = 0, Interstitial = 1, Rewarded = 2 };

/// The values of the setting `adNetwork`. Only the first one is implemented.
enum class AdNetworkType { ApplovinMax = 0, Admob = 1, IronSource = 2 };

enum class BannerAdPosition { Top = 0, Bottom = 1, Center = 2 };

enum class AdSDKStatus { InitNotCalled = 0, InitCalled = 1, Initialized = 2, FailedToInitialize = 3 };

/// Why an ad may or may not be loaded or shown. Reports and saves store these numbers.
enum class AdCheckResult {
    ShowAds = 0,
    SDKInitNotCalled = 1,
    SDKInitCalled = 2,
    SDKNotInit = 3,
    NbGameManagerNull = 4,
    RemoteConfigNotFetched = 5,
    ShowAdsFalse = 6,
    PlatformSpecificChecksNotMet = 7,
    GameSpecificChecksNotMet = 8,
    NO_AD_UNIT_ID = 9,
    NO_AD_LOADED = 10,
    CoolDownInEffect5 = 11, ///< At most 5 seconds are left.
    CoolDownInEffect10 = 12,
    CoolDownInEffect15 = 13,
    CoolDownInEffect20 = 14,
    CoolDownInEffect30 = 15,
    CoolDownInEffect40 = 16,
    CoolDownInEffect = 17
};
inline constexpr int adCheckResultCount = 18;

/// What the mediation reports when an ad can't be loaded.
struct NbAdErrorInfo {
    int errorCode = 0;
};
