#include "game/ui/rewards/RewardPopupPlayerCard.h"

#include "engine/ui/Label.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/ui/cards/SmallCard.h"

static const engine::Registered<RewardPopupPlayerCard> registeredRewardPopupPlayerCard;

void RewardPopupPlayerCard::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("tile", tile)("playerName", playerName)("cardCount", cardCount)("upgradeMark", upgradeMark)("newMark", newMark);
}

void RewardPopupPlayerCard::SetPlayerCard(const PlayerInfoStatic& card, int count) {
    // `IsNew` isn't enough, because it stays set until the player looks at the card. The copy that unlocks a card isn't
    // part of `CardCount`.
    const bool isFirst = card.CardCount() < count;
    newMark->SetActive(count > 0 && isFirst && card.IsNew());
    tile->Show(card);
    playerName->SetText(card.Name());
    cardCount->SetText(count < 1 ? "" : "x" + std::to_string(count));
}

void RewardPopupPlayerCard::SetUpgradedCard(const PlayerInfoStatic& card, int count) {
    SetPlayerCard(card, count);
    tile->Show(card, card.DisplayLevel());
    upgradeMark->SetActive(true);
    newMark->SetActive(false);
}
