/*
 * Supplies the rating controller with games from SeedEloDatabase. LoadDataFromRemote() fills the
 * database from the bundle's asset, and Pool() turns each entry into a game.
 */
#include "game/opponents/rating/SeedRatingController.h"

#include "game/core/bundles/ContentBundle.h"
#include "game/opponents/rating/SeedEloDatabase.h"

namespace DynamicDifficulty {

static const engine::Registered<SeedRatingController> registeredSeedRatingController;

std::vector<EloGame> SeedRatingController::Pool() {
    std::vector<EloGame> pool;
    const SeedEloDatabase& seeds = SeedEloDatabase::Instance();
    for (const std::string& type : seeds.GetAvailableGameTypes())
        for (const SeedEloEntry& entry : seeds.GetPool(type))
            pool.push_back({std::to_string(entry.seed), entry.winRate, entry.elo, type});
    return pool;
}

bool SeedRatingController::LoadDataFromRemote(const ContentBundle& dataBundle) {
    const std::optional<std::string> json = dataBundle.Read(asset);
    if (!json) return false;
    SeedEloDatabase& seeds = SeedEloDatabase::Instance();
    // Without this, types that the new text lacks would keep their old seeds, and IsLoaded could
    // still be true from an earlier load after a failure.
    seeds.Clear();
    seeds.LoadFromJson(*json);
    return seeds.IsLoaded;
}

} // namespace DynamicDifficulty
