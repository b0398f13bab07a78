/*
 * Builds and checks the decks that special events deal. Deal joins up to two sources, first a
 * preset and then either the player's deck or the event's valid cards, and one shared step rejects
 * whatever doesn't fit. A roster can therefore come out short, and CanBeDealt tells whether any
 * preset of an event would do so. Card ids are indices into the inventory's list, and KnownCard is
 * the check that ids from event data pass through.
 */
#include "game/events/special/EventRoster.h"

#include "game/battle/match/MatchDescription.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/events/special/SpecialEventInfo.h"

static const PlayerInfoStatic* KnownCard(int id) {
    const auto& cards = Inventory::Instance()->playerInfoStatic;
    return id >= 0 && id < std::ssize(cards) ? cards[id] : nullptr;
}

RosterCard EventRoster::AsDealt(const SpecialEventInfo& event, const PlayerInfoStatic& card) {
    return {card.id, std::clamp(event.GetLevel(card.rarity, card.id), 0, card.TopLevel())};
}

// The card must be known, because the result of the lookup is used unchecked.
int EventRoster::EventDisplayLevel(const RosterCard& card) { return KnownCard(card.card)->DisplayLevelAt(card.level); }

// `preset` must be a valid index if the event has presets, and is ignored otherwise. An event with
// neither presets nor an event roster gets an empty roster.
EventRoster EventRoster::Deal(const SpecialEventInfo& event, int preset) {
    EventRoster roster;
    const auto add = [&](const PlayerInfoStatic* card, bool isFeatured) {
        // Skips unknown cards, cards beyond a full deck and cards already dealt. Both lists grow
        // together below, so featured[i] belongs to cards[i].
        if (card == nullptr || roster.cards.size() == MatchSide::deckSize ||
            std::ranges::count(roster.cards, card->id, &RosterCard::card) > 0)
            return;
        roster.cards.push_back(AsDealt(event, *card));
        roster.featured.push_back(isFeatured);
    };

    if (!event.eventRosters.empty())
        for (const int id : event.eventRosters.at(preset).ids) add(KnownCard(id), true);
    else if (!event.useEventRoster) return roster;

    if (event.rosterIncludesInventory) {
        // Completes the preset from the player's deck, slot by slot. The deck's first cards replace any duplicates.
        const auto deck = Inventory::Instance()->SelectedCards();
        // Stored before the loop, because adding cards changes the size. If a preset filled two
        // slots, a deck of five is tried in the order 2, 3, 4, 0, 1, so cards 0 and 1 are used
        // only where a later one was a duplicate.
        const std::size_t first = roster.cards.size();
        for (std::size_t i = 0; i < deck.size(); ++i) add(deck[(first + i) % deck.size()], false);
    } else {
        for (const int id : event.validEventIds) add(KnownCard(id), false);
    }
    return roster;
}

bool EventRoster::CanBeDealt(const SpecialEventInfo& event) {
    // An event without presets is still dealt once, with an index that Deal ignores.
    for (int preset = 0; preset < std::max<int>(1, std::ssize(event.eventRosters)); ++preset)
        if (Deal(event, preset).cards.size() != MatchSide::deckSize) return false;
    return true;
}

bool EventRoster::IsDeck(const std::vector<int>& ids) {
    // The set drops duplicates, so equal sizes mean that all ids differ.
    return ids.size() == MatchSide::deckSize && std::set(ids.begin(), ids.end()).size() == ids.size() &&
           std::ranges::all_of(ids, [](int id) { return KnownCard(id) != nullptr; });
}

// Lists each card once, with the event's valid cards first and then the unlocked ones if the
// inventory counts. Unlike a roster, the list isn't limited to the size of a deck.
std::vector<const PlayerInfoStatic*> EventRoster::Choices(const SpecialEventInfo& event) {
    std::vector<const PlayerInfoStatic*> choices;
    const auto add = [&](const PlayerInfoStatic* card) {
        if (card != nullptr && std::ranges::count(choices, card) == 0) choices.push_back(card);
    };
    for (const int id : event.validEventIds) add(KnownCard(id));
    if (event.rosterIncludesInventory)
        for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
            if (!card->IsLocked()) add(card);
    return choices;
}

// A card counts as locked if it is in any of the event's presets, not only in the one that was
// dealt.
bool EventRoster::IsPlayerEventLocked(const SpecialEventInfo& event, int cardId) {
    return std::ranges::any_of(event.eventRosters, [&](const SpecialEventRosterIds& preset) {
        return std::ranges::count(preset.ids, cardId) > 0;
    });
}
