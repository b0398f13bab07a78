/*
 * Fills a small tile from a card's catalogue data: the current `CardStyle` decides the frame, art,
 * shine and level text, while the rarity mark looks the same in all styles.
 */
#include "game/ui/cards/SmallCard.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/ui/cards/CardStyle.h"

static const engine::Registered<SmallCard> registeredSmallCard;

void SmallCard::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("frame", frame)("picture", picture)("rarityMark", rarityMark)("shine", shine);
    f("levelPlate", levelPlate)("levelText", levelText);
}

void SmallCard::Show(const PlayerInfoStatic& card, int displayLevel) {
    const RarityInfo& rarity = RarityInfo::Of(card.rarity);
    const CardStyle& style = CardStyle::Current();
    style.ShowPictures(card, *frame, *picture);
    rarityMark->SetPicture("Icons/rarity_" + engine::text::Lower(rarity.word));
    // Set in both directions, so a tile that is reused for another card doesn't keep the previous
    // shine.
    shine->SetActive(style.Shines(card));
    levelPlate->SetActive(displayLevel > 0);
    style.ShowLevel(*levelText, displayLevel);
}
