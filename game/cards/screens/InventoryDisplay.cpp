/*
 * Fills the collection page with a tile for each card and keeps it up to date. `Populate` sorts
 * the cards and hands them to `Place`, either directly or in sections made by `PlaceMissing` or
 * `PlaceByRarity`. Tiles are kept by card id and sections by index, so filling the page again
 * mostly moves and refreshes existing objects. New cards only set `shouldRepopulate`, and the work
 * follows in `OnLateUpdate`. The deck and scroll methods below work on the inventory and the
 * finished tiles.
 */
#include "game/cards/screens/InventoryDisplay.h"

#include "engine/core/Text.h"
#include "engine/ui/layout/GridLayout.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/CardReports.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/StatsWindow.h"
#include "game/core/testers/Option.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/ui/framework/ExtensionMethods.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/notices/ToasterManager.h"

#include <algorithm>
#include <fmt/core.h>

static const engine::Registered<InventoryDisplay> registeredInventoryDisplay;

static const testers::Option sectionsOption{
    "Screens",
    "CollectionSections",
    [] { return InventoryDisplay::Instance()->CurrentSectionMode(); },
    [](InventoryDisplay::SectionMode mode) { InventoryDisplay::Instance()->SetSectionMode(mode); },
    {.needs = &InventoryDisplay::Available}};

// Arenas count from 0 in the data but from 1 on screen: arena 0 uses the text "txtArena0Name" and
// shows the number 1.
static void ShowArena(const engine::SceneObject& line, int arena) {
    const auto text = [&](const char* name) { return line.Find(name)->GetComponent<LocalizedTMPro>(); };
    line.Find("Island")->GetComponent<engine::Image>()->SetPicture(ArenaCatalog::Current().GetArenaPicture(arena));
    text("Name")->Show(fmt::format("txtArena{}Name", arena));
    text("Number")->Show({"txtArenaNumber", {std::to_string(arena + 1)}});
}

static void ShowRarity(engine::SceneObject& line, const RarityInfo& rarity) {
    line.SetActive(true);
    line.Find("Island")->GetComponent<engine::Image>()->SetPicture("Icons/rarity_" + engine::text::Lower(rarity.word));
    line.Find("Name")->GetComponent<LocalizedTMPro>()->Show(rarity.textTag);
    // Rarities reuse the line made for arenas but have no number, so that text is emptied.
    line.Find("Number")->GetComponent<LocalizedTMPro>()->SetText("");
}

void InventoryDisplay::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("scrollView", scrollView)("acquired", acquired)("acquirable", acquirable)("acquirableTitle", acquirableTitle);
    f("playerPrefab", playerPrefab)("sectionPrefab", sectionPrefab)("sectionMode", sectionMode);
}

void InventoryDisplay::OnStart() { Populate(); }
void InventoryDisplay::OnEnable() {
    Inventory::OnNumNewCardChange.Subscribe(this, &InventoryDisplay::OnNumNewCardChange);
}
void InventoryDisplay::OnDisable() { Inventory::OnNumNewCardChange.Unsubscribe(this); }

void InventoryDisplay::OnLateUpdate() {
    if (shouldRepopulate) Populate(); // only once, however many cards a chest contained
}

// ---------------------------------------------------------------- filling

std::vector<const PlayerInfoStatic*> InventoryDisplay::Sorted(std::vector<const PlayerInfoStatic*> cards,
                                                              InventorySortMode mode) {
    using Mode = InventorySortMode;
    const bool byRarity = mode == Mode::RarityAscending || mode == Mode::RarityDescending;
    const bool falling = mode == Mode::RarityDescending || mode == Mode::ArenaDescending;
    // The chosen criterion comes first in the pair, and the other one breaks ties.
    const auto key = [&](const PlayerInfoStatic* card) {
        const int rarity = RarityInfo::Of(card->rarity).Order(), arena = card->Arena();
        return byRarity ? std::pair(rarity, arena) : std::pair(arena, rarity);
    };
    std::stable_sort(cards.begin(), cards.end(), [&](const PlayerInfoStatic* a, const PlayerInfoStatic* b) {
        // Descending modes reverse both parts of the key. With `RarityDescending`, a card of
        // rarity 2 and arena 1 comes before one of rarity 2 and arena 0, and both come before
        // rarity 1. Cards with equal keys keep their order.
        return falling ? key(a) > key(b) : key(a) < key(b);
    });
    return cards;
}

void InventoryDisplay::ChangeSortMode() {
    // Steps through the modes in the order of the enum and back to the first. The 4 is the number
    // of modes and must grow with the enum.
    sortMode = static_cast<InventorySortMode>((static_cast<int>(sortMode) + 1) % 4);
    Populate();
}

void InventoryDisplay::SetSectionMode(SectionMode mode) {
    // Set before `Populate`, which chooses the layout by it. The loop below relies on `Destroy`
    // removing the child from the list at once.
    sectionMode = mode;
    while (!acquirable->Children().empty()) engine::Destroy(acquirable->Child(0)); // each mode uses a different spacing
    Populate();
}

void InventoryDisplay::Populate() {
    // Cleared here rather than in `OnLateUpdate`, so that filling the page for another reason also
    // settles a pending request.
    shouldRepopulate = false;
    // Despite its name, this list also holds the locked cards until they are split off below.
    // `PlaceByRarity` gets all of them.
    auto owned = Sorted(Inventory::Instance()->GetValidPlayersForInventory(), sortMode);
    if (sectionMode == SectionMode::ByRarity) return PlaceByRarity(std::move(owned));
    // A stable partition keeps the chosen sort order within both halves.
    const auto firstLocked =
        std::stable_partition(owned.begin(), owned.end(), [](auto* card) { return !card->IsLocked(); });
    // Copied before the erase, which removes these elements from `owned` and invalidates the
    // iterator.
    const std::vector<const PlayerInfoStatic*> missing(firstLocked, owned.end());
    owned.erase(firstLocked, owned.end());

    Place(owned, *acquired);
    PlaceMissing(missing);
    acquirableTitle->SetActive(!missing.empty());
}

/// Creates a section for each arena, or a single one if the cards are sorted by rarity.
void InventoryDisplay::PlaceMissing(Cards cards) {
    const bool byArena =
        sortMode == InventorySortMode::ArenaAscending || sortMode == InventorySortMode::ArenaDescending;
    std::size_t used = 0;
    // Each round takes a run of cards with the same arena, which works because the arena modes
    // sort equal arenas next to each other. Arenas 1, 1, 3 give two sections. When sorting by
    // rarity the search finds no end, so a single section takes all cards.
    for (auto first = cards.begin(); first != cards.end(); ++used) {
        const int arena = (*first)->Arena();
        const auto end =
            std::find_if(first, cards.end(), [&](auto* card) { return byArena && card->Arena() != arena; });
        engine::SceneObject& section = ShowSection(used);
        // Sections are reused when the sort mode changes, so the line has to be switched both on
        // and off.
        section.Find("Arena")->SetActive(byArena);
        if (byArena) ShowArena(*section.Find("Arena"), arena);
        Place({first, end}, *section.Find("Cards"));
        first = end;
    }
    // Sections left over from an earlier, longer list are hidden and kept for later. `ShowSection`
    // has created at least `used` children, so the subspan is valid even if it is empty.
    for (engine::SceneObject* unused : acquirable->Children().subspan(used)) unused->SetActive(false);
}

/// Places the cards by rarity, rarest first.
void InventoryDisplay::PlaceByRarity(std::vector<const PlayerInfoStatic*> cards) {
    const auto rarityOf = [](const PlayerInfoStatic* card) { return RarityInfo::Of(card->rarity).Order(); };
    // The stable sort keeps the order of the current sort mode within each rarity, so that mode
    // still decides how the arenas follow each other there.
    std::ranges::stable_sort(cards, std::greater(), rarityOf);
    std::size_t used = 0;
    for (auto first = cards.begin(); first != cards.end(); ++used) {
        // The first card never differs from itself, so each section gets at least one card and the
        // loop advances.
        const auto end =
            std::find_if(first, cards.end(), [&](auto* card) { return rarityOf(card) != rarityOf(*first); });
        engine::SceneObject& section = ShowSection(used);
        ShowRarity(*section.Find("Arena"), RarityInfo::Of((*first)->rarity));
        auto& grid = *section.Find("Cards")->GetComponent<engine::GridLayout>();
        grid.spacing = acquired->GetComponent<engine::GridLayout>()->spacing; // leaves room for the number of copies
        grid.padding = {};
        // The spacing and padding have to be set before this, so that the grid is arranged with
        // the new values.
        grid.Rearrange();
        Place({first, end}, grid.Owner());
        first = end;
    }
    for (engine::SceneObject* unused : acquirable->Children().subspan(used)) unused->SetActive(false);
    // This mode mixes owned and missing cards, so the title for the missing ones doesn't apply.
    acquirableTitle->SetActive(false);
}

engine::SceneObject& InventoryDisplay::ShowSection(std::size_t index) {
    // Adds at most one section, so callers must ask for the indices in order, starting from 0.
    if (index == acquirable->Children().size()) engine::Instantiate(*sectionPrefab, acquirable.Get());
    acquirable->Child(index)->SetActive(true);
    return *acquirable->Child(index);
}

void InventoryDisplay::Place(Cards cards, engine::SceneObject& grid) {
    for (int i = 0; i < std::ssize(cards); ++i) {
        const PlayerInfoStatic& card = *cards[i];
        // Creates an empty entry the first time a card is seen, which the next test then fills.
        engine::Ref<PlayerPrefab>& tile = tiles[card.id];
        if (!tile) {
            tile = engine::Instantiate(*playerPrefab, &grid)->GetComponent<PlayerPrefab>();
            // Set only once, since a tile stays with its card id. The callback keeps a reference,
            // so the card's data must outlive the tile.
            tile->SetTap([&card] { StatsWindow::Open(card); });
        }
        // A tile changes its grid when its card is unlocked or the grouping changes. The parent
        // must be set before the index, which counts within that parent. Both are only touched if
        // they differ.
        if (tile->Owner().Parent() != &grid) tile->Owner().SetParent(&grid, false);
        if (tile->Owner().SiblingIndex() != i) tile->Owner().SetSiblingIndex(i);
        // Runs for existing tiles too, so that they show the card's current state.
        tile->Initialize(card, true);
    }
}

PlayerPrefab* InventoryDisplay::GetPlayerPrefab(int id) const {
    // Uses `find` because `operator[]` would add an entry for an unknown id.
    const auto tile = tiles.find(id);
    return tile != tiles.end() ? tile->second.Get() : nullptr;
}

// ---------------------------------------------------------------- the deck

void InventoryDisplay::UpdateSelected(const PlayerInfoStatic& card, int slot) {
    Inventory::Instance()->PlaceInRoster(card, slot);
    // Reported after the change, so that the report contains the new deck.
    Report::DeckEdited(Inventory::Instance()->SelectedCards(), UserData::Instance()->Arena());
}

void InventoryDisplay::SetSelectedRoster(int deck) {
    if (deck == Rosters::vipRoster && !UserData::Instance()->IsBattlePassUnlocked()) {
        // The selected deck stays as it was, and the player only sees a message.
        ToasterManager::Toast("RosterSlotNeedsKorvanePass");
        return;
    }
    Inventory::Instance()->SetSelectedRoster(deck);
}

// ---------------------------------------------------------------- scrolling

void InventoryDisplay::ScrollToTopScreen() { scrollView->SetNormalizedPosition(1, 1); }

void InventoryDisplay::ScrollToSpecificPlayer(int id, int rowsAbove) {
    const PlayerPrefab* tile = GetPlayerPrefab(id);
    if (tile == nullptr) return;
    const engine::RectTransform& card = engine::RectTransform::Of(tile->Owner());
    // Centres the card first, and the rest of the method moves on from that position.
    ExtensionMethods::ScrollToCenter(*scrollView, card, 1);
    const float length = scrollView->ScrollableLength().y;
    // A page without scrollable length can't move, and the next line would divide by 0.
    if (rowsAbove == 0 || length <= 0) return;
    // Position 1 is the top, so subtracting scrolls down and moves the card up. With a card height
    // of 200, a length of 2000 and one row, a position of 0.5 becomes 0.4.
    const float place = scrollView->NormalizedPosition().y - static_cast<float>(rowsAbove) * card.Height() / length;
    // Near the end of the page the full offset may not fit, so the position stops at the edge.
    scrollView->SetNormalizedPosition(1, std::clamp(place, 0.0f, 1.0f));
}
