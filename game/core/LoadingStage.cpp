/*
 * Looks up a stage's name in a table indexed by the stage's value. A new stage needs an entry at
 * the same position and a higher `loadingStageCount`. A value outside the table makes `at` throw
 * `std::out_of_range`.
 */
#include "game/core/LoadingStage.h"

#include <array>

const char* NameOf(LoadingStage stage) {
    // In the order of `LoadingStage`.
    static constexpr std::array<const char*, loadingStageCount> names = {
        "GameManagerInit", "FirebaseDeps",  "RemoteConfig",  "ConnectionCheck",
        "TrackingPrompt",  "Ump",           "VersionCheck",  "AssetBundleInit",
        "AuthCheck",       "LoadSaveData",  "LoadMainScene", "AttributionPartnerInit",
        "EnterMainScene",  "PurchaserInit", "AdManagerInit", "SignInPrompt",
        "SetIOSSpotlight", "EndOfStartup"};
    return names.at(static_cast<std::size_t>(stage));
}
