/*
 * Writes the progress cached in `TDSave` to the prefs and reads it back. The load methods return
 * what is stored and leave the cached fields alone, so keeping the values is up to the caller.
 */
#include "game/battle/perks/TDSave.h"

#include "game/battle/match/GameController.h"
#include "game/persistence/prefs/NbPrefs.h"

namespace TDCore {
namespace {

/// A list in the prefs: its length, and a key for each entry.
struct StoredList {
    const char *countKey, *entryPrefix;

    // A list of 5 and -1 is stored as the count 2 and two numbered entries. Entries left from a
    // longer list stay in the prefs, but `Load` stops at the count.
    void Save(const std::vector<int>& list) const {
        NbPrefs::SetInt(countKey, static_cast<int>(list.size()));
        for (std::size_t i = 0; i < list.size(); ++i) NbPrefs::SetInt(entryPrefix + std::to_string(i), list[i]);
    }
    std::vector<int> Load() const {
        std::vector<int> list;
        for (int i = 0; i < NbPrefs::GetInt(countKey); ++i)
            list.push_back(NbPrefs::GetInt(entryPrefix + std::to_string(i)));
        return list;
    }
};

constexpr StoredList resources{"TDCore_RscCount", "TDCore_Rsc_"}, perks{"TDCore_PerkCount", "TDCore_PerkID_"};
constexpr const char* perkRscKey = "TDCore_PerkRsc";

} // namespace

// In a match that counts for the player, the flag has no effect.
bool TDSave::CarriesAll() { return carriesInPractice && !GameController::CountsForPlayer(); }

void TDSave::SaveGeneralProgress() {
    NbPrefs::SetInt("TDCore_HighestLvlID", highestLevelID);
    resources.Save(cachedList);
    NbPrefs::SetInt(perkRscKey, cachedRsc);
    perks.Save(cachedPurchasedIDList);
}

std::vector<int> TDSave::LoadRsc() { return resources.Load(); }
int TDSave::LoadPerkRsc() { return NbPrefs::GetInt(perkRscKey); }
std::vector<int> TDSave::LoadPerk() { return perks.Load(); }

} // namespace TDCore
