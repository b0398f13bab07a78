#pragma once

#include "engine/scene/Layout.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/core/singletons/SceneSingleton.h"

#include <map>
#include <span>
#include <vector>

class PlayerInfoStatic;
class PlayerPrefab;

/// The collection page: the selected deck on top, below it the player's cards, and then those still to be found.
class InventoryDisplay : public SceneSingleton<InventoryDisplay> {
public:
    enum class InventorySortMode { RarityAscending, RarityDescending, ArenaAscending, ArenaDescending };

    /// What the cards are grouped by: whether the player has them, or their rarity.
    enum class SectionMode { ByOwnership, ByRarity };
    SectionMode CurrentSectionMode() const { return sectionMode; }
    void SetSectionMode(SectionMode mode);

    InventorySortMode SortMode() const { return sortMode; }
    void ChangeSortMode();
    static std::vector<const PlayerInfoStatic*> Sorted(std::vector<const PlayerInfoStatic*> cards,
                                                       InventorySortMode mode);

    /// Puts a card into a place of the selected deck, and tells analytics.
    void UpdateSelected(const PlayerInfoStatic& card, int slot);
    /// Some decks need the season's pass.
    void SetSelectedRoster(int deck);

    void ScrollToTopScreen();
    /// To the middle of the page, or so many rows above it.
    void ScrollToSpecificPlayer(int id, int rowsAbove = 0);
    /// None when the page doesn't show the card.
    PlayerPrefab* GetPlayerPrefab(int id) const;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;

private:
    void OnNumNewCardChange(int) { shouldRepopulate = true; }
    void Populate();
    using Cards = std::span<const PlayerInfoStatic* const>;
    void PlaceMissing(Cards cards);
    void PlaceByRarity(std::vector<const PlayerInfoStatic*> cards);
    engine::SceneObject& ShowSection(std::size_t index);
    void Place(Cards cards, engine::SceneObject& grid);

    engine::Ref<engine::ScrollView> scrollView;
    engine::Ref<engine::SceneObject> acquired, acquirable, acquirableTitle;
    engine::TemplateName playerPrefab, sectionPrefab;

    std::map<int, engine::Ref<PlayerPrefab>> tiles; ///< By card.
    InventorySortMode sortMode = InventorySortMode::ArenaAscending;
    SectionMode sectionMode = SectionMode::ByOwnership;
    bool shouldRepopulate = false;
};
