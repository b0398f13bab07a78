#include "game/ui/elements/RandomCardIcon.h"

#include "engine/core/Text.h"
#include "game/cards/catalog/RarityInfo.h"

static const engine::Registered<RandomCardIcon> registeredRandomCardIcon;

void RandomCardIcon::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("commonCard", cards[0])("rareCard", cards[1])("epicCard", cards[2])("legendaryCard", cards[3]);
}

void RandomCardIcon::SetCardRarity(std::string_view rarity) {
    for (const RarityInfo& each : RarityInfo::all)
        if (const auto& card = cards[each.Order()]) card->SetActive(engine::text::EqualsIgnoreCase(each.word, rarity));
}
