/*
 * Shows in a slot either a card with the number of copies to give, or a text with what is still
 * needed. Whether the card's object is active records if the slot is filled: Show sets this, and
 * SelectedPlayer reads it.
 */
#include "game/exchange/screens/ExchangeSelectedPlayer.h"

#include "engine/ui/widgets/Button.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/exchange/ExchangeSettings.h"
#include "game/exchange/screens/ExchangePlayerPrefab.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<ExchangeSelectedPlayer> registeredExchangeSelectedPlayer;

void ExchangeSelectedPlayer::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("requiredSelectionText", requiredSelectionText)("playerPrefab", playerPrefab);
}

const PlayerInfoStatic* ExchangeSelectedPlayer::SelectedPlayer() const {
    // The prefab keeps its last card after the slot is emptied, so its pointer alone would report
    // a card that is gone.
    return playerPrefab->object->IsActiveSelf() ? playerPrefab->Player() : nullptr;
}

void ExchangeSelectedPlayer::Show(const PlayerInfoStatic* card, const ExchangeInput* input) {
    if (card != SelectedPlayer()) playerPrefab->object->SetActive(false); // so that a different card also pops in
    // A card needs an input, because the count is read from it. Only an empty slot may pass null
    // for both.
    if (card != nullptr) playerPrefab->SetPlayer(*card, input->count);
    playerPrefab->object->SetActive(card != nullptr);
    requiredSelectionText->object->SetActive(card == nullptr);
    if (input == nullptr) requiredSelectionText->Show("txtEmpty");
    else requiredSelectionText->SetText(fmt::format("x{}\n{}", input->count, LocText("txt" + input->rarity).Get()));
}
