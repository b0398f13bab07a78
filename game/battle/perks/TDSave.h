#pragma once

#include <vector>

namespace TDCore {

/// What is saved when the player moves on to the next level, for managers with `carryOver`. Only testers turn this on.
class TDSave {
public:
    inline static int highestLevelID = 0;
    inline static std::vector<int> cachedList; ///< Amount of each resource, or -1 if it isn't kept.
    inline static int cachedRsc = 0;           ///< The perks' own resource.
    inline static std::vector<int> cachedPurchasedIDList;

    /// Whether all resources from a practice match are kept for the next level. Testers set this.
    inline static bool carriesInPractice = false;
    static bool CarriesAll();

    static void SaveGeneralProgress();
    // These return what was saved, and don't change the fields above.
    static std::vector<int> LoadRsc();
    static int LoadPerkRsc();
    static std::vector<int> LoadPerk();
};

} // namespace TDCore
