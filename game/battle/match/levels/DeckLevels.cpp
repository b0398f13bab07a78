#include "game/battle/match/levels/DeckLevels.h"

#include "game/battle/match/MatchDescription.h"
#include "game/cards/inventory/Inventory.h"

#include <algorithm>

int DeckLevels::GetIndividualTowerLevel(const MatchSide& side, int cardId) {
    const MatchCard* card = side.FindCard(cardId);
    const PlayerInfoStatic* info = Inventory::Instance()->GetPlayerInfoStatic(cardId);
    if (card == nullptr || info == nullptr) return 0;
    return info->DisplayLevelAt(card->level);
}

int DeckLevels::GetTotalTowerLevel(const MatchSide& side) {
    int total = 0;
    for (const MatchCard& card : side.deck) total += GetIndividualTowerLevel(side, card.id);
    return total;
}

int DeckLevels::GetAverageTowerLevel(const MatchSide& side) {
    return GetTotalTowerLevel(side) / std::max(static_cast<int>(side.deck.size()), 1);
}

int DeckLevels::GetMinTowerLevel(const MatchSide& side) {
    const auto levelOf = [&](const MatchCard& card) { return GetIndividualTowerLevel(side, card.id); };
    return side.deck.empty() ? 0 : levelOf(std::ranges::min(side.deck, {}, levelOf));
}
