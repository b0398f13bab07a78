/*
 * Fills the profile window with season statistics, records and the portrait, and runs its tabs.
 * The badges are handled by static code that needs no open window: a newly unlocked cosmetic
 * lights the badge of its tab, and opening that tab clears it. Whether the avatar and emote tabs
 * are shown depends on switches in the arena catalog, which both the window and the badges ask.
 */
#include "game/menu/records/RecordsWindow.h"

#include "engine/ui/widgets/Toggle.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/texts/AmountText.h"
#include "game/cosmetics/screens/AvatarPrefab.h"
#include "game/cosmetics/screens/CosmeticNews.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/cards/CardStyle.h"
#include "game/ui/localization/LocalizedTMPro.h"

#include <cmath>

namespace {

const engine::Registered<RecordsWindow> registeredRecordsWindow;

bool IsTabShown(NotifyOption tab) {
    const ArenaCatalog& switches = ArenaCatalog::Current();
    // Only avatars and emotes have a switch; any other tab is shown.
    return tab == NotifyOption::Avatars ? switches.showAvatar : tab != NotifyOption::Emotes || switches.showEmotes;
}

void LightTabOfNewCosmetic(const CosmeticUnlock& unlock) {
    if (CosmeticNews::IsNews(unlock))
        RecordsWindow::NotifyContainer(unlock.isAvatar ? NotifyOption::Avatars : NotifyOption::Emotes, true);
}

const engine::PermanentSubscription hearsOfCosmetics(UserData::OnCosmeticUnlock, &LightTabOfNewCosmetic);

} // namespace

void RecordsWindow::NotifyContainer(NotifyOption container, bool notify) {
    if (container != NotifyOption::Avatars && container != NotifyOption::Emotes) return;
    // A hidden tab gets no badge, as the player could not open it to clear the badge. The header's
    // badge is then worked out from both tabs, so clearing avatars leaves it lit while emotes
    // still have news.
    NotifiableBase::SetNotification(container, notify && IsTabShown(container));
    NotifiableBase::SetNotification(NotifyOption::ProfileWindow, NotifiableBase::IsNotified(NotifyOption::Avatars) ||
                                                                     NotifiableBase::IsNotified(NotifyOption::Emotes));
}

void RecordsWindow::ProfileWindowContainer::Describe(engine::Fields& f) {
    f("categoryContainer", categoryContainer)("containerToggle", containerToggle)("notifyOption", notifyOption);
}

void RecordsWindow::Season::Describe(engine::Fields& f) { f("trophies", trophies)("arena", arena)("image", image); }

void RecordsWindow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("victoryCount", victoryCount)("defeatCount", defeatCount)("winRate", winRate)("bestWave", bestWave);
    f("favouriteTowerName", favouriteTowerName)("favouriteTowerImage", favouriteTowerImage);
    f("unlockedTowerCount", unlockedTowerCount)("lastSeason", lastSeason)("bestSeason", bestSeason);
    f("portrait", portrait)("profileWindowContainers", profileWindowContainers);
}

void RecordsWindow::OnStart() {
    PopulateStatistics();
    SetToggleCallbacks();
    ShowPortrait();
    UserData::OnAvatarChange.Subscribe(this, &RecordsWindow::ShowPortrait);
}

void RecordsWindow::ShowPortrait(int) {
    portrait->object->SetActive(IsTabShown(NotifyOption::Avatars));
    portrait->Init(UserData::Instance()->CurrentAvatar(), {});
}

void RecordsWindow::PopulateStatistics() {
    constexpr int allGames = 999999;
    constexpr RecordCategory season = RecordCategory::ThisSeason;
    const UserData& user = *UserData::Instance();
    victoryCount->SetText(GroupedText(user.GetVictories(season)));
    defeatCount->SetText(GroupedText(user.GetDefeats(season)));
    winRate->SetText(fmt::format("{}%", std::lround(user.GetWinrate(season, allGames))));
    bestWave->SetText(GroupedText(user.GetBestWave(season)));

    const int favouriteId = user.GetFavouriteTower(season);
    const PlayerInfoStatic* favourite = Inventory::Instance()->GetPlayerInfoStatic(favouriteId);
    // A tower that wasn't used this season is not shown as the favourite; the name and picture
    // then keep what they had.
    if (favourite != nullptr && user.GetTowerTimesUsed(favouriteId, season) > 0) {
        favouriteTowerName->SetText(favourite->Name());
        favouriteTowerImage->SetPicture(CardStyle::GetPathToPlayerSprite(*favourite));
    }

    const auto collection = Inventory::Instance()->GetCollectionProgress();
    unlockedTowerCount->SetText(fmt::format("{}/{}", collection.owned, collection.collectible));
    lastSeason.Show(RecordCategory::LastSeason);
    bestSeason.Show(RecordCategory::AllTime);
}

// The arena is the one that the highest trophies of that period belong to, not necessarily the
// present one.
void RecordsWindow::Season::Show(RecordCategory category) const {
    const int highest = UserData::Instance()->GetHighestTrophies(category);
    const int level = ArenaCatalog::Current().GetCurrentArenaLevel(highest);
    trophies->SetText(GroupedText(highest));
    arena->SetText(ArenaCatalog::Current().arena.at(level).Name());
    image->SetPicture(ArenaCatalog::GetArenaIcon(level));
}

void RecordsWindow::SetToggleCallbacks() {
    // Tabs without a toggle are dropped here for good, so the loops below and in TabToggleChanged
    // can use the toggle unchecked. At least one tab must remain, as at(0) throws on an empty
    // list.
    std::erase_if(profileWindowContainers, [](const ProfileWindowContainer& tab) {
        if (!tab.containerToggle) engine::Log::Error("Missing container toggle");
        return !tab.containerToggle;
    });
    for (const ProfileWindowContainer& tab : profileWindowContainers) {
        tab.containerToggle->object->SetActive(IsTabShown(tab.notifyOption));
        tab.containerToggle->onChanged.Subscribe(this, &RecordsWindow::TabToggleChanged);
    }
    profileWindowContainers.at(0).containerToggle->SetOn(true);
    // Called directly as well, so the containers match the toggles even if the first was already
    // on and switching it on changed nothing.
    TabToggleChanged();
}

void RecordsWindow::TabToggleChanged(bool) {
    // Goes by the state of all the toggles, not by the argument, so running once for the toggle
    // going off and again for the one coming on ends in the same result.
    for (const ProfileWindowContainer& tab : profileWindowContainers) {
        tab.categoryContainer->SetActive(tab.containerToggle->IsOn());
        if (tab.containerToggle->IsOn()) NotifyContainer(tab.notifyOption, false);
    }
}
