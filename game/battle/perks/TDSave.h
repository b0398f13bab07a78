#pragma once

#include <vector>

namespace TDCore {

/// What levels that follow each other carry along, for managers with `carryOver`. A duel carries nothing.
class TDSave {
public:
    inline static int highestLevelID = 0;
    inline static std::vector<int> cachedList; ///< Of each resource; -1 for one that isn't carried.
    inline static int cachedRsc = 0;           ///< The perks' own resource.
    inline static std::vector<int> cachedPurchasedIDList;

    /// Testers let all that a practice match leaves go on into the next level.
    inline static bool carriesInPractice = false;
    static bool CarriesAll();

    static void SaveGeneralProgress();
    // What was saved. The caches stay as they are.
    static std::vector<int> LoadRsc();
    static int LoadPerkRsc();
    static std::vector<int> LoadPerk();
};

} // namespace TDCore
