/*
 * Turns a prize into a picture, a background colour and an amount. `Display` looks up the picture
 * through `PrizePicture` and the colour in `wedgeColors`, and leaves the old one in place when a
 * lookup finds nothing. The alpha belongs to the whole item, so the wheel can dim a wedge without
 * touching its prize.
 */
#include "game/progression/wheel/screens/WheelItem.h"

#include "engine/core/Text.h"
#include "engine/text/Look.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cards/chests/ChestType.h"
#include "game/core/texts/AmountText.h"

#include <map>

static const engine::Registered<WheelItem> registeredWheelItem;

namespace {

/// Returns the prize's picture, or an empty text if there is none.
std::string PrizePicture(const RouletteEntry& entry) {
    // The lowercase copies are for comparing. Cards and chests use `entry.id` as it was written,
    // so a card's number goes into the path unchanged.
    const std::string type = engine::text::Lower(entry.type), id = engine::text::Lower(entry.id);
    if (type == "coin" || type == "gem" || type == "trophy") return "Icons/" + type;
    if (type == "eventticket") return "Icons/ticket";
    if (type == "card") return "Sprites/Players/Tower_" + entry.id;
    if (type == "cardrandom" && (id == "common" || id == "rare" || id == "epic" || id == "legendary"))
        return "Icons/rarity_" + id;
    if (type != "chest") return {};
    // "GoldChest_2" becomes "GoldChest". Without "_", `find` returns `npos` and the whole text is
    // kept.
    const std::string kind = entry.id.substr(0, entry.id.find('_'));
    if (const auto chest = Chests::ParseChestType(kind)) return Chests::GetChestSprite(*chest);
    engine::Log::Error("Invalid Chest Type in Daily Spin: {}", kind);
    return {};
}

/// Maps colour names in catalogs to the colours of the UI.
const std::map<std::string, std::string> wedgeColors = {
    {"blue", "rare"},   {"green", "successLight"}, {"orange", "trophy"}, {"pink", "dangerLight"},
    {"purple", "epic"}, {"red", "danger"},         {"yellow", "gold"}};

} // namespace

void WheelItem::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("spriteContainer", spriteContainer)("backgroundContainer", backgroundContainer)("amountText", amountText);
}

float WheelItem::GetAlpha() const { return GetComponent<engine::CanvasGroup>()->alpha; }
void WheelItem::SetAlpha(float alpha) { GetComponent<engine::CanvasGroup>()->alpha = alpha; }

void WheelItem::Display(const RouletteEntry& entry) {
    thisEntry = entry;
    if (const std::string picture = PrizePicture(entry); !picture.empty()) spriteContainer->SetPicture(picture);
    // Unlike the type, the colour must match exactly, so "Blue" isn't found.
    if (const auto color = wedgeColors.find(entry.color); color != wedgeColors.end())
        backgroundContainer->color = engine::Look::ColorNamed(color->second);
    // An amount of 1 or less is hidden, so a single chest shows no number.
    amountText->object->SetActive(entry.amount > 1);
    amountText->SetText(GroupedText(entry.amount));
}
