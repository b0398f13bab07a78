/*
 * Paints a compact card tile from a catalog card and a level that the caller chooses. Show sets
 * each part again, so a tile can be reused for another card.
 */
#include "game/cards/screens/SmallCard.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/screens/PlayerPrefab.h"

static const engine::Registered<SmallCard> registeredSmallCard;

void SmallCard::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("frame", frame)("picture", picture)("rarityMark", rarityMark)("shine", shine);
    f("levelPlate", levelPlate)("levelText", levelText);
}

void SmallCard::Show(const PlayerInfoStatic& card, int displayLevel) {
    const RarityInfo& rarity = RarityInfo::Of(card.rarity);
    frame->SetPicture(PlayerPrefab::GetPathToRaritySprite(card));
    picture->SetPicture(PlayerPrefab::GetPathToPortrait(card));
    rarityMark->SetPicture("Icons/rarity_" + engine::text::Lower(rarity.word));
    shine->SetActive(rarity.type == CardType::Legendary);
    // A level of 0 or less hides the plate, so the text set below isn't seen then.
    levelPlate->SetActive(displayLevel > 0);
    levelText->SetText(std::to_string(displayLevel));
}
