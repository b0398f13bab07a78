#pragma once

#include "engine/scene/Layout.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/core/singletons/SceneSingleton.h"

#include <map>
#include <span>
#include <vector>

class PlayerInfoStatic;
class PlayerPrefab;

/// The collection page: the selected deck, the player's cards, and the cards that can still be found.
class InventoryDisplay : public SceneSingleton<InventoryDisplay> {
public:
    enum class InventorySortMode { RarityAscending, RarityDescending, ArenaAscending, ArenaDescending };

    /// Groups the cards by whether the player owns them, or by rarity.
    enum class SectionMode { ByOwnership, ByRarity };
    SectionMode CurrentSectionMode() const { return sectionMode; }
    void SetSectionMode(SectionMode mode);

    InventorySortMode SortMode() const { return sortMode; }
    void ChangeSortMode();
    static std::vector<const PlayerInfoStatic*> Sorted(std::vector<const PlayerInfoStatic*> cards,
                                                       InventorySortMode mode);

    /// Puts a card into a place of the selected deck, and reports it to analytics.
    void UpdateSelected(const PlayerInfoStatic& card, int slot);
    /// Selects a deck. `vipRoster` requires the season's pass.
    void SetSelectedRoster(int deck);

    void ScrollToTopScreen();
    /// Scrolls so that the card is, if possible, in the middle of the page or `rowsAbove` rows above it.
    void ScrollToSpecificPlayer(int id, int rowsAbove = 0);
    /// Returns nullptr if the page doesn't show the card.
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

    std::map<int, engine::Ref<PlayerPrefab>> tiles; ///< By card id.
    InventorySortMode sortMode = InventorySortMode::ArenaAscending;
    SectionMode sectionMode = SectionMode::ByOwnership;
    bool shouldRepopulate = false;
};
