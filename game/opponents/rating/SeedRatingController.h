#pragma once

#include "game/opponents/rating/BaseDynamicDifficultyController.h"

namespace DynamicDifficulty {

/// Picks games from those with known seeds, whose ratings come with the data bundle. Only testers start it.
class SeedRatingController : public BaseDynamicDifficultyController {
public:
    static constexpr const char* asset = "SeedElo";

    /// Returns all games in `SeedEloDatabase`, for `GetEloGame`. Their decks are the seeds.
    static std::vector<EloGame> Pool();

protected:
    /// Does nothing, because the game has no such data of its own.
    void LoadDataFromResources() override {}
    bool LoadDataFromRemote(const ContentBundle& dataBundle) override;
};

} // namespace DynamicDifficulty
