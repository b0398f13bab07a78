#include "game/pass/SeasonCheck.h"

#include "game/core/NbGameManager.h"
#include "game/core/time/Seasons.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/prefs/Pref.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/seasons/SeasonManager.h"

namespace {

constexpr Pref<int> displayedSeasonEndPopup{"DisplayedSeasonEndPopup"};
constexpr Pref<std::string> unseenNewSeason{"UntoldNewSeason"};
constexpr int coopGamesWithoutPass = 5;

} // namespace

std::function<std::int64_t()> SeasonCheck::seasonEndTimeTicks = &SeasonManager::GetSeasonEndTimeTicks;

bool SeasonCheck::SeasonActive() { return seasonEndTimeTicks() >= NbGameManager::GetUtcNowTicks(); }

void SeasonCheck::CheckSeasonEnd() {
    if (!ArenaCatalog::Current().showSeasons) return;
    UserData& user = *UserData::Instance();
    if (IsSeasonEndUnseen()) PlayerPrefsHandler::MaxCoopMode.Set(coopGamesWithoutPass);

    if (user.IsNewSeason()) {
        displayedSeasonEndPopup = 0;
        const bool returns = user.IsInSuspendedSeason();
        const NewSeasonInfo news = user.NewSeason();
        unseenNewSeason = returns ? ""
                                  : NbPrefs::IntArrToStr({news.oldTrophy, news.oldSeason, news.newTrophy,
                                                          news.newSeason, news.coinsBanked});
    } else if (user.userDataInfo.pass.currentBattlePassSeason > Seasons::Current()) {
        user.EndSeasonNextMonth();
    } else if (user.HasStaleSeasonData(completeQuestCategories ? completeQuestCategories() : std::vector<int>())) {
        user.ClearStaleSeasonData();
    } else if (int& season = user.userDataInfo.pass.currentBattlePassSeason; season == 0) {
        season = Seasons::Current();
        user.SaveUserData(true);
    }
}

bool SeasonCheck::IsSeasonEndUnseen() { return !SeasonActive() && displayedSeasonEndPopup.Get() == 0; }
void SeasonCheck::MarkSeasonEndSeen() { displayedSeasonEndPopup = 1; }

std::optional<NewSeasonInfo> SeasonCheck::UnseenNewSeason() {
    const std::vector<int> stored = NbPrefs::IntArrFromStr(unseenNewSeason);
    if (stored.size() != 5) return {};
    return NewSeasonInfo{stored[0], stored[1], stored[2], stored[3], stored[4]};
}

void SeasonCheck::MarkNewSeasonSeen() { unseenNewSeason = std::string(); }
