// Updates the arena in the player's record when the trophy thresholds have changed.

#include "game/core/bundles/AssetManager.h"
#include "game/persistence/record/UserData.h"

namespace {

void BringArenaUpToDate() {
    if (!UserData::FinishedLoading() || !AssetManager::AssetBundlesReady()) return;
    UserData& player = *UserData::Instance();
    const int stored = player.Arena();
    player.CheckCurrentArena();
    if (player.Arena() != stored) UserData::OnTrophyChange(); // screens update themselves on this event
}

/// Subscribes later than the catalogs, which must notice newer content first.
void FollowArenaThresholds() {
    AssetManager::onAssetBundlesLoaded.Unsubscribe(&BringArenaUpToDate);
    AssetManager::onAssetBundlesLoaded.Subscribe(&BringArenaUpToDate);
    BringArenaUpToDate();
}

const engine::PermanentSubscription followsArenaThresholds(UserData::OnFinishedLoading, &FollowArenaThresholds);

} // namespace
