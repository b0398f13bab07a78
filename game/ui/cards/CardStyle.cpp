/*
 * Picks one row of a fixed style table by an experiment's value, and lets that row decide the
 * pictures, art scale, level text and row spacing. Tiles ask `Current` for the row and hand it
 * their own images and labels to fill. The rows are constant and the choice isn't stored, so each
 * call of `Current` looks the experiment up again.
 */
#include "game/ui/cards/CardStyle.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/GridLayout.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/core/settings/Experiments.h"
#include "game/core/texts/LocText.h"

#include <fmt/core.h>

static const engine::Registered<InventoryStyleSpacing> registeredInventoryStyleSpacing;

const CardStyle& CardStyle::Current() {
    static constexpr CardStyle styles[] = {
        {},
        {.isPlain = true, .frameEnding = "1", .artScale = 0.95f, .rowSpacing = 8},
        {.isPlain = true, .frameEnding = "2", .artScale = 0.85f, .spellsLevel = true, .rowSpacing = 16},
        {.isPlain = true, .frameEnding = "3", .artScale = 1, .spellsLevel = true, .rowSpacing = 24}};
    const int variant = Experiments::Value("playerStyle");
    // Values without a row, such as -1 or 4, select row 0 instead of reading outside the table.
    return styles[variant > 0 && variant < std::ssize(styles) ? variant : 0];
}

std::string CardStyle::GetPathToPlayerSprite(const PlayerInfoStatic& card) {
    return fmt::format("Sprites/Icons/{}_{}_Icon", card.type, card.id);
}

std::string CardStyle::GetPathToPortrait(const PlayerInfoStatic& card) {
    return fmt::format("Sprites/Players/{}_{}", card.type, card.id);
}

std::string CardStyle::GetPathToRaritySprite(const PlayerInfoStatic& card) {
    return "UI/card_" + engine::text::Lower(RarityInfo::Of(card.rarity).word);
}

bool CardStyle::ShowsName() const { return !isPlain && Experiments::Value("hideNameText") != 1; }

bool CardStyle::Shines(const PlayerInfoStatic& card) const {
    return !isPlain && RarityInfo::Of(card.rarity).type == CardType::Legendary;
}

void CardStyle::ShowPictures(const PlayerInfoStatic& card, engine::Image& frame, engine::Image& art) const {
    // The two kinds of frame differ in case: for the word "Rare", the usual frame is
    // "UI/card_rare", while the ending "2" gives "Sprites/CardRarityBackgrounds/Rare2".
    if (frameEnding == nullptr) frame.SetPicture(GetPathToRaritySprite(card));
    else
        frame.SetPicture(
            fmt::format("Sprites/CardRarityBackgrounds/{}{}", RarityInfo::Of(card.rarity).word, frameEnding));
    art.SetPicture(isPlain ? GetPathToPlayerSprite(card) : GetPathToPortrait(card));
    // The usual style leaves the scale as the layout set it.
    if (isPlain) art.Transform().SetLocalScale(artScale);
}

void CardStyle::ShowLevel(engine::Label& label, int displayLevel) const {
    const std::string number = std::to_string(displayLevel);
    label.SetText(spellsLevel ? LocText("txtShortLevel", {number}).Get() : number);
    if (!spellsLevel) return;
    constexpr float width = 128;
    engine::RectTransform& plate = *label.Rect().Parent();
    // Moves the right edge to 128 units from the left one, so a left offset of 10 gives a right
    // offset of 138. As the left edge stays, repeated calls don't widen the plate further.
    plate.SetOffsets(plate.OffsetMin(), {plate.OffsetMin().x + width, plate.OffsetMax().y});
}

void InventoryStyleSpacing::OnCreate() {
    auto& grid = *GetComponent<engine::GridLayout>();
    // Adds to the spacing from the layout instead of replacing it: 10 becomes 26 with a
    // `rowSpacing` of 16. Running this twice would add it twice.
    grid.spacing.y += CardStyle::Current().rowSpacing;
    grid.Rearrange();
}
