/*
 * Runs the page with the curtains by keeping one tile per entry, where a tile's position is the
 * slot passed to AdCinema. OnStart creates the tiles and then subscribes to entry updates. Taps
 * and purchases go to AdCinema, and changes to the entries come back through UpdateEntries, which
 * opens curtains or refreshes tiles. The suspense timer links these steps: while it runs, taps and
 * purchases are ignored and ShowState is put off.
 */
#include "game/cinema/screens/CinemaDisplayController.h"

#include "game/ads/screens/AdOffer.h"
#include "game/cinema/AdCinema.h"
#include "game/cinema/CinemaPrize.h"
#include "game/cinema/screens/CinemaHearts.h"
#include "game/cinema/screens/CinemaItem.h"
#include "game/core/NbGameManager.h"
#include "game/stats/GameStatTracker.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/CountdownLabel.h"
#include "game/ui/widgets/PriceButton.h"

static const engine::Registered<CinemaDisplayController> registeredCinemaDisplayController;

namespace {

const char* CinemaHintTag() {
    // The order sets the priority: a prize waiting to be claimed is mentioned even when the path
    // is over.
    if (AdCinema::ClaimableCount() > 0) return "txtCinemaTapPrize";
    if (AdCinema::ProgressOver()) return AdCinema::GetRemainingHearts() == 0 ? "txtCinemaMissed" : "txtCinemaOver";
    if (AdCinema::IsFree(AdCinema::freeSlot) && AdCinema::CanUnlock(AdCinema::freeSlot)) return "txtCinemaFirstIsFree";
    return AdCinema::GetRemainingHearts() == 1 ? "txtCinemaLastHeart" : "txtCinemaHowTo";
}

} // namespace

void CinemaDisplayController::ShowCinemaPopup() {
    if (!AdCinema::AdCinemaVisible() || engine::SceneManager::FindFirst<CinemaDisplayController>() != nullptr) return;
    StandardUIController::Instance()->OpenWindow("cinema/Cinema");
}

LocText CinemaDisplayController::Title() {
    const CinemaTheme theme = AdCinema::CurrentTheme();
    return fmt::format("txtLegendaryCinema{}", theme > CinemaTheme::Generic ? engine::NameOf(theme) : "");
}

void CinemaDisplayController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("rewardContainer", rewardContainer)("rewardPrefab", rewardPrefab)("GameOverButton", GameOverButton);
    f("revealOffer", revealOffer)("ClaimAllButton", ClaimAllButton)("TitleText", TitleText)("hintText", hintText);
    f("resetTimer", resetTimer)("hearts", hearts);
    f.Method("ClaimAll", this, &CinemaDisplayController::ClaimAll)
        .Method("Leave", this, &CinemaDisplayController::Leave);
}

void CinemaDisplayController::OnStart() {
    for (int slot = 0; const CinemaEntry& entry : AdCinema::UserEntries()) {
        auto* tile = engine::Instantiate(*rewardPrefab, rewardContainer.Get())->GetComponent<CinemaItem>();
        tile->object->name = fmt::format("Curtain{}", slot + 1);
        tile->onTapped.Subscribe(this, [this, slot] { OnTileTapped(slot); });
        tile->Display(entry, AdCinema::IsFree(slot), AdCinema::CanUnlock(slot));
        activeCinemaItems.emplace_back(tile);
        ++slot;
    }
    // Without entries there is no subscription either, since UpdateEntries needs a tile for each
    // entry and `at` would throw.
    if (activeCinemaItems.empty()) return;
    AdCinema::onEntriesUpdated.Subscribe(this, &CinemaDisplayController::UpdateEntries);
    ShowState();
}

void CinemaDisplayController::UpdateEntries() {
    const std::vector<CinemaEntry>& entries = AdCinema::UserEntries();
    std::vector<std::size_t> opened;
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const int slot = static_cast<int>(i);
        CinemaItem& tile = *activeCinemaItems.at(i);
        // A closed tile whose entry is no longer hidden has just been opened. The others can be
        // refreshed at once.
        if (tile.IsCurtainClosed() && !CinemaPrize::IsHidden(entries[i])) opened.push_back(i);
        else tile.Display(entries[i], AdCinema::IsFree(slot), AdCinema::CanUnlock(slot));
    }
    if (opened.empty()) return suspense.IsActive() ? void() : ShowState();

    // The curtain that the player chose opens first. If it cost the last heart, the missed prizes are revealed next.
    std::ranges::sort(opened, {}, [&](std::size_t i) { return entries[i].PathIndex; });
    // If several curtains open while hearts remain, none of them counts as chosen, so they open
    // without suspense.
    const bool wasChosen = opened.size() == 1 || AdCinema::GetRemainingHearts() == 0;
    float delay = 0;
    for (const std::size_t i : opened) {
        const bool isChosen = wasChosen && i == opened.front();
        activeCinemaItems[i]->Reveal(entries[i], delay, isChosen);
        // After a chosen curtain, the next one waits 0.55 + 1 = 1.55 seconds, and the ones after
        // it follow at 1.75 and 1.95. Without a chosen one, they start at 0, 0.2 and 0.4.
        delay += isChosen ? CinemaItem::suspenseSeconds + 1 : 0.2f;
    }
    // With a chosen curtain, ShowState runs 0.15 seconds after the trembling, at 0.7. An earlier
    // timer is dropped, so that it can't show the new state too soon.
    suspense.Kill();
    suspense =
        engine::Tween::CallLater(this, wasChosen ? CinemaItem::suspenseSeconds + 0.15f : 0, [this] { ShowState(); });
}

void CinemaDisplayController::ShowState() {
    TitleText->Show(Title());
    hearts->Show(AdCinema::GetRemainingHearts());
    hintText->Show(CinemaHintTag());
    const bool isOver = AdCinema::ProgressOver();
    revealOffer->SetActive(!isOver);
    GameOverButton->SetActive(isOver);
    ClaimAllButton->Show(AdCinema::RevealPrice());
    resetTimer->CountTo(AdCinema::NextReset());
}

void CinemaDisplayController::OnTileTapped(int slot) {
    if (suspense.IsActive() || !NbGameManager::ConnectionCheck()) return;
    if (!AdCinema::CanUnlock(slot)) {
        AdCinema::ClaimEntry(slot);
    } else if (AdCinema::IsFree(slot)) {
        AdCinema::UnlockEntry(AdCinema::TicketFor(slot));
        GameStatTracker::AdRewarded();
    } else {
        // The ticket is taken before the ad starts, and the callback captures nothing of the page,
        // so it doesn't need the page to be open still.
        AdOffer::Play("ad_cinema", [ticket = AdCinema::TicketFor(slot)](bool isRewarded) {
            if (isRewarded) AdCinema::UnlockEntry(ticket);
        });
    }
}

void CinemaDisplayController::ClaimAll() {
    if (!suspense.IsActive() && NbGameManager::ConnectionCheck()) AdCinema::BuyReveal();
}

void CinemaDisplayController::Leave() {
    // Unsubscribing comes first so that entries changed by CheckForNewPath don't reach the tiles
    // of the closing page.
    AdCinema::onEntriesUpdated.Unsubscribe(this);
    GetComponent<NbWindow>()->CloseWindow();
    AdCinema::CheckForNewPath();
}
