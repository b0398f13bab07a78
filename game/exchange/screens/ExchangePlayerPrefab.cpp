/*
 * Shows one card with a number of copies, and remembers the card so that other classes can ask
 * which one it is. SetPlayer must come before ShowChoice, which updates the count, button and
 * markers but never the face.
 */
#include "game/exchange/screens/ExchangePlayerPrefab.h"

#include "engine/text/Look.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "game/ui/cards/SmallCard.h"

static const engine::Registered<ExchangePlayerPrefab> registeredExchangePlayerPrefab;

void ExchangePlayerPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("face", face)("nbButton", nbButton)("availableCountText", availableCountText);
    f("lockedContainer", lockedContainer)("checkmarkIconContainer", checkmarkIconContainer);
}

void ExchangePlayerPrefab::SetPlayer(const PlayerInfoStatic& card, int count) {
    // Keeps the address, not a copy, so the card must outlive its use here.
    player = &card;
    face->Show(card);
    availableCountText->SetText(fmt::format("x{}", count));
}

void ExchangePlayerPrefab::ShowChoice(int copiesLeft, bool hasEnough, bool fitsRarity, bool isSelected) {
    availableCountText->SetText(fmt::format("x{}", copiesLeft));
    availableCountText->color = engine::Look::ColorNamed(hasEnough ? "text" : "dangerLight");
    // A selected card stays clickable only if another full set of copies remains.
    nbButton->SetInteractable(hasEnough && fitsRarity);
    lockedContainer->SetActive(!hasEnough || !fitsRarity);
    checkmarkIconContainer->SetActive(isSelected);
}
