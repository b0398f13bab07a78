#include "game/cards/screens/SmallCard.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RarityInfo.h"

#include <fmt/core.h>

static const engine::Registered<SmallCard> registered;

static std::string RarityName(const PlayerInfoStatic& card) {
    return engine::text::Lower(RarityInfo::Of(card.rarity).word);
}

void SmallCard::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("frame", frame)("picture", picture)("rarityMark", rarityMark)("shine", shine);
    f("levelPlate", levelPlate)("levelText", levelText);
}

std::string SmallCard::GetPathToPlayerSprite(const PlayerInfoStatic& card) {
    return fmt::format("Sprites/Players/{}_{}", card.type, card.id);
}

std::string SmallCard::GetPathToRaritySprite(const PlayerInfoStatic& card) { return "UI/card_" + RarityName(card); }

void SmallCard::Show(const PlayerInfoStatic& card, int displayLevel) {
    frame->SetPicture(GetPathToRaritySprite(card));
    picture->SetPicture(GetPathToPlayerSprite(card));
    rarityMark->SetPicture("Icons/rarity_" + RarityName(card));
    shine->SetActive(RarityInfo::Of(card.rarity).type == CardType::Legendary);
    levelPlate->SetActive(displayLevel > 0);
    levelText->SetText(std::to_string(displayLevel));
}
