#include "game/progression/arenas/screens/ArenaConditionsContainer.h"

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/StaticRosterDisplay.h"
#include "game/core/testers/Option.h"
#include "game/progression/arenas/catalog/ArenaInfo.h"

#include <algorithm>

static const engine::Registered<ArenaConditionsContainer> registeredArenaConditionsContainer;
static const testers::Option cardsOfArenaOption{"Arenas", "ShowCardsOfArena",
                                                &ArenaConditionsContainer::showsCardsOfArena};

void ArenaConditionsContainer::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("powerUpsContainer", powerUpsContainer)("trafficContainer", trafficContainer);
    f("oncomingContainer", oncomingContainer)("offRoadContainer", offRoadContainer)("cardsContainer", cardsContainer);
}

void ArenaConditionsContainer::InitContainer(const ArenaInfo& arena) {
    const std::vector<RoundInfo>& rounds = arena.roundInfo;
    for (std::size_t round = 0; const auto& sign : powerUpsContainer) {
        sign->SetActive(round < rounds.size() && rounds[round].xMin > 0);
        ++round;
    }
    float traffic = 0;
    for (const RoundInfo& round : rounds) traffic += round.zMin;
    const float level = std::min(traffic / 5, static_cast<float>(trafficContainer.size()) - 1);
    for (int index = 0; const auto& sign : trafficContainer)
        sign->SetActive(index++ == static_cast<int>(level) && !rounds.empty());

    if (oncomingContainer) oncomingContainer->SetActive(arena.minGkLevel == 1);
    if (offRoadContainer) offRoadContainer->SetActive(!rounds.empty() && rounds[0].xMax * rounds[0].zMax > 0);
    FillPoolOfCards(arena.id);
}

void ArenaConditionsContainer::FillPoolOfCards(int arena) {
    constexpr std::size_t minCards = 4;
    std::vector<const PlayerInfoStatic*> cards;
    if (showsCardsOfArena) cards = Inventory::Instance()->GetPlayersUnlockedAtArena(arena);
    else cards = Inventory::Instance()->SelectedCards();
    if (showsCardsOfArena && cards.size() < minCards) cards.clear();
    StaticRosterDisplay::Deck deck;
    for (const PlayerInfoStatic* card : cards)
        if (card != nullptr) deck.emplace_back(card, card->DisplayLevel());
    cardsContainer->Show(deck);
}
