#pragma once

#include "game/cards/inventory/InventoryTopic.h"

#include <map>
#include <string>
#include <vector>

/// A deck: the cards of each row by the row's card type. An empty place is none.
using Roster = std::map<std::string, std::vector<const PlayerInfoStatic*>>;

/// The player's decks. The selected one goes into the match.
class Rosters : InventoryTopic {
public:
    static constexpr int numRosters = 4;
    static constexpr int vipRoster = 3; ///< Needs the season's pass.

    explicit Rosters(Inventory& inventory) : InventoryTopic(inventory) {}

    int SelectedRoster() const;
    void SetSelectedRoster(int deck);
    /// The selected deck.
    const Roster& roster() const { return rosters.at(SelectedRoster()); }
    std::vector<Roster> rosters{numRosters};
    /// Its cards, one entry for each place.
    std::vector<const PlayerInfoStatic*> SelectedCards() const;

    /// Puts a card into a place of the selected deck. Who was there leaves the deck; a card that was elsewhere in the
    /// deck changes places with it.
    void PlaceInRoster(const PlayerInfoStatic& card, int slot);

    /// Whether the selected deck holds the card, at all or as the one at this position.
    bool IsPlayerInActiveRoster(int id, int slot = -1) const;
    /// The first card that the player owns and the selected deck lacks, or none.
    const PlayerInfoStatic* GetNonSelectedPlayer() const;

protected:
    /// Builds the decks from what the cards remember, and fills up what is missing.
    void BuildRosters();

private:
    /// A card that finds no free place isn't in the deck.
    void AssignPlayerToNextSlot(int deck, const PlayerInfoStatic& card);
};
