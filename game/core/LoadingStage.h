#pragma once

/// The stages of start-up. `StartUp` defines the order in which they run. Analytics list their durations in the order
/// used here.
enum class LoadingStage {
    GameManagerInit = 0,
    FirebaseDeps = 1,
    RemoteConfig = 2,
    ConnectionCheck = 3,
    TrackingPrompt = 4,
    Ump = 5,
    VersionCheck = 6,
    AssetBundleInit = 7,
    AuthCheck = 8,
    LoadSaveData = 9,
    LoadMainScene = 10,
    AttributionPartnerInit = 11,
    EnterMainScene = 12,
    PurchaserInit = 13,
    AdManagerInit = 14,
    SignInPrompt = 15,
    SetIOSSpotlight = 16,
    EndOfStartup = 17
};
inline constexpr int loadingStageCount = 18;

const char* NameOf(LoadingStage stage);
