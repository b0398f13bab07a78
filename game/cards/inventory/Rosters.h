#pragma once

#include "game/cards/inventory/InventoryTopic.h"

#include <map>
#include <string>
#include <vector>

/// A deck: the cards of each row, by the row's card type. Empty places are nullptr.
using Roster = std::map<std::string, std::vector<const PlayerInfoStatic*>>;

/// The player's decks, one of which is selected.
class Rosters : InventoryTopic {
public:
    static constexpr int numRosters = 4;
    static constexpr int vipRoster = 3; ///< Requires the season's pass.

    explicit Rosters(Inventory& inventory) : InventoryTopic(inventory) {}

    int SelectedRoster() const;
    void SetSelectedRoster(int deck);
    /// Returns the selected deck.
    const Roster& roster() const { return rosters.at(SelectedRoster()); }
    std::vector<Roster> rosters{numRosters};
    /// Returns the selected deck's cards, with one entry for each place.
    std::vector<const PlayerInfoStatic*> SelectedCards() const;

    /// Puts a card into a place of the selected deck. The card that was there leaves the deck, or swaps places if the
    /// new card was already in it.
    void PlaceInRoster(const PlayerInfoStatic& card, int slot);

    /// Returns whether the selected deck contains the card. If `slot` isn't -1, the card must be at that position,
    /// not counting empty places.
    bool IsPlayerInActiveRoster(int id, int slot = -1) const;
    /// Returns the first card that the player owns and that isn't in the selected deck, or nullptr.
    const PlayerInfoStatic* GetNonSelectedPlayer() const;

protected:
    /// Builds the decks from the positions that the cards have stored, and fills empty places.
    void BuildRosters();

private:
    /// If there is no free place, the card isn't added.
    void AssignPlayerToNextSlot(int deck, const PlayerInfoStatic& card);
};
