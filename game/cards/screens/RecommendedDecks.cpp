/*
 * Lists the recommended decks for the player's arena, one entry per deck.
 * RecommendedDecks::OnStart instantiates the entries and passes each its card ids and arena.
 * PopulateData then fills the slots with inventory tiles and counts the owned cards for the
 * caption. It adds tiles without removing earlier ones, so it is meant to run once per entry.
 */
#include "game/cards/screens/RecommendedDecks.h"

#include "game/analytics/MenuReports.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RecommendedDeckEntries.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/StatsWindow.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/framework/WindowSwitch.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<RecommendedDeckEntry> registeredRecommendedDeckEntry;
static const engine::Registered<RecommendedDecks> registeredRecommendedDecks;
// The setting is read inside a lambda, so its value is taken when the switch asks for it and not
// during static initialisation.
static const WindowSwitch recommendedDecksSwitch("cards/RecommendedDecks",
                                                 [] { return NbGameManager::settings.showRecommendedDecks; });

void RecommendedDeckEntry::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("arenaText", arenaText)("ownedText", ownedText)("slots", slots)("playerPrefab", playerPrefab);
}

void RecommendedDeckEntry::PopulateData(const std::vector<int>& cardIds, int arena) {
    const std::vector<int> starters{0, 1, 2, 3, 4};
    // Ids beyond deckSize are ignored, since the loop below stops there.
    const std::vector<int>& ids = cardIds.size() < RecommendedDeckEntries::deckSize ? starters : cardIds;
    int owned = 0;
    for (std::size_t slot = 0; slot < RecommendedDeckEntries::deckSize; ++slot) {
        const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(ids[slot]);
        // A skipped id leaves its slot empty and doesn't count as owned. With four owned cards and
        // one unknown id, the caption says 4 and not that the deck is complete.
        if (card == nullptr) continue;
        owned += card->IsLocked() ? 0 : 1;
        PlayerPrefab* tile = PlayerPrefab::MakeFor(*slots->Child(slot), playerPrefab);
        tile->Initialize(*card, true);
        tile->SetTap([card] { StatsWindow::Open(*card); });
        // The tile already has its card here, so OnEnable can draw it and subscribe it to
        // inventory events.
        tile->object->SetActive(true);
    }
    arenaText->Show({"txtArenaNumber", {std::to_string(arena + 1)}});
    ownedText->Show(owned == RecommendedDeckEntries::deckSize ? LocText("txtDeckComplete")
                                                              : LocText("txtDeckOwned", {std::to_string(owned)}));
}

void RecommendedDecks::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("recommendedEntryContainer", recommendedEntryContainer)("recommendedDeckEntryObj", recommendedDeckEntryObj);
}

void RecommendedDecks::OnStart() {
    Report::MenuWindowOpened("recommendedDecks");
    for (const RecommendedDeckEntryData* deck :
         RecommendedDeckEntries::Current().ForArena(UserData::Instance()->Arena()))
        engine::Instantiate(*recommendedDeckEntryObj, recommendedEntryContainer.Get())
            ->GetComponent<RecommendedDeckEntry>()
            ->PopulateData(deck->cardID, deck->arena);
}
