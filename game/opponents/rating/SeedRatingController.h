#pragma once

#include "game/opponents/rating/BaseDynamicDifficultyController.h"

namespace DynamicDifficulty {

/// Picks among games of known seeds, whose ratings come with the data bundle. Only testers start it.
class SeedRatingController : public BaseDynamicDifficultyController {
public:
    static constexpr const char* asset = "SeedElo";

    /// All games of `SeedEloDatabase`, for `GetEloGame`. A deck is its seed.
    static std::vector<EloGame> Pool();

protected:
    void LoadDataFromResources() override {} ///< The program brings none: what was loaded before stays.
    bool LoadDataFromRemote(const ContentBundle& dataBundle) override;
};

} // namespace DynamicDifficulty
