#include "game/progression/chests/screens/opening/ChestCardIcon.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/progression/chests/screens/opening/ChestItem.h"
#include "game/ui/effects/Celebration.h"
#include "game/ui/effects/WiggleUI.h"

using engine::Ease;
using engine::Tween;

static const engine::Registered<ChestCardIcon> registeredChestCardIcon;

void ChestCardIcon::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("card", card)("glow", glow)("rarityMark", rarityMark);
}

void ChestCardIcon::SetIcon(const ChestItem& item) {
    if (!item.IsSpecial()) return;
    glow->object->SetActive(true);
    glow->color = Celebration::ColorOf(*item.Rarity());
    rarityMark->object->SetActive(true);
    rarityMark->SetPicture("Icons/rarity_" + engine::text::Lower(item.Rarity()->word));
}

void ChestCardIcon::Advance() {
    Tween::Start(this, ScaleTo(*card, 1.25f, 0.2f).With(Ease::OutBack));
    card->GetComponent<WiggleUI>()->SetEnabled(glow->object->IsActiveSelf());
}

void ChestCardIcon::Finish() {
    Tween::Start(this, ScaleTo(*object, 0, 0.15f).With(Ease::InQuad)).OnComplete([this] { object->SetActive(false); });
}
