// The arena in the player's record follows thresholds that were published since his trophies last changed.

#include "game/core/bundles/AssetManager.h"
#include "game/persistence/record/UserData.h"

namespace {

void BringArenaUpToDate() {
    if (!UserData::FinishedLoading() || !AssetManager::AssetBundlesReady()) return;
    UserData& player = *UserData::Instance();
    const int stored = player.Arena();
    player.CheckCurrentArena();
    if (player.Arena() != stored) UserData::OnTrophyChange(); // which is what the screens follow
}

/// Only from here on, so that the catalogs hear of newer content before this does.
void FollowArenaThresholds() {
    AssetManager::onAssetBundlesLoaded.Unsubscribe(&BringArenaUpToDate);
    AssetManager::onAssetBundlesLoaded.Subscribe(&BringArenaUpToDate);
    BringArenaUpToDate();
}

const engine::PermanentSubscription followsArenaThresholds(UserData::OnFinishedLoading, &FollowArenaThresholds);

} // namespace
