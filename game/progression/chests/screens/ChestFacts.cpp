/*
 * Fills the sections of a chest's window with what the chest can contain. `SetInfo` works on its
 * own copy of the chest and passes it through three steps: the guaranteed card, the cards by
 * rarity, and the odds. The first step may change the copy, so it has to run before the other two.
 * Rows are added and never removed, which is why a second call would show them twice.
 */
#include "game/progression/chests/screens/ChestFacts.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/texts/AmountText.h"
#include "game/core/texts/LocText.h"
#include "game/ui/cards/SmallCard.h"

static const engine::Registered<ChestFacts> registeredChestFacts;

// Relies on the values of `CardType` growing with rarity.
static bool IsPrecious(const RarityInfo& rarity) { return rarity.type >= CardType::Epic; }

void ChestFacts::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("currencyContainer", currencyContainer)("guaranteedCardsContainer", guaranteedCardsContainer);
    f("totalCardsText", totalCardsText)("factPrefab", factPrefab);
    f("extraCardsContainer", extraCardsContainer)("extraCardsText", extraCardsText)("chancesText", chancesText);
    f("specialGrantContainer", specialGrantContainer)("specialGrantCard", specialGrantCard);
    f("specialGrantCountText", specialGrantCountText)("specialGrantNameText", specialGrantNameText);
}

std::string ChestFacts::Range(int min, int max) {
    return min == max ? GroupedText(min) : GroupedText(min) + " - " + GroupedText(max);
}

void ChestFacts::SetInfo(const ChestInfo& listed) {
    ChestInfo chest = listed;
    // The maximum decides: a range of 0 to 20 gets a row, while 0 to 0 gets none and leaves the
    // section as it was.
    if (chest.goldMax >= 1)
        AddFact(*currencyContainer, "Icons/coin", Range(chest.goldMin, chest.goldMax), LocText("txtCoins").Get());
    if (chest.gemMax >= 1)
        AddFact(*currencyContainer, "Icons/gem", Range(chest.gemMin, chest.gemMax), LocText("txtGems").Get());
    ShowSpecialGrant(chest);
    ShowCards(chest);
    ShowChances(chest);
}

/// A guaranteed card that is kept secret is counted with the cards of its rarity.
void ChestFacts::ShowSpecialGrant(ChestInfo& chest) {
    // Shows just the first grant, even if the chest has several. If the inventory doesn't know its
    // card, nothing is shown.
    const auto grants = chest.SpecialGrants();
    const PlayerInfoStatic* card =
        grants.empty() ? nullptr : Inventory::Instance()->GetPlayerInfoStatic(grants[0].first);
    if (card == nullptr) return;
    const int copies = grants[0].second;
    if (chest.concealCardGrants) {
        // With 2 guaranteed cards of the rarity and 1 secret copy, `ShowCards` shows x3, and the
        // window doesn't name the card.
        chest.cards[RarityInfo::Of(card->rarity).Order()].guaranteed += copies;
        return;
    }
    specialGrantContainer->SetActive(true);
    specialGrantCard->Show(*card);
    specialGrantCountText->SetText(fmt::format("x{}", copies));
    specialGrantNameText->SetText(card->Name());
}

void ChestFacts::ShowCards(const ChestInfo& chest) {
    int total = 0;
    for (const RarityInfo& rarity : RarityInfo::all) {
        const ChestCards& cards = chest.cards[rarity.Order()];
        const std::string picture = "Icons/rarity_" + engine::text::Lower(rarity.word),
                          name = LocText(rarity.textTag).Get();
        // For precious rarities the possible extra card is part of the amount: 1 guaranteed card
        // and a chance of another give "x1-2", and none guaranteed gives "x0-1". For the others,
        // the chance only appears among the odds.
        if (IsPrecious(rarity) && cards.extraCardChance > 0)
            AddFact(*guaranteedCardsContainer, picture, fmt::format("x{}-{}", cards.guaranteed, cards.guaranteed + 1),
                    name);
        else if (cards.guaranteed > 0)
            AddFact(*guaranteedCardsContainer, picture, fmt::format("x{}", cards.guaranteed), name);
        if (cards.newCards > 0)
            AddFact(*guaranteedCardsContainer, picture, fmt::format("x{}", cards.newCards),
                    LocText("txtNewOfRarity", {name}).Get());
        // Counts what is certain. 3 guaranteed and 1 new card add 4, whatever the chance of an
        // extra one.
        total += cards.guaranteed + cards.newCards;
    }
    totalCardsText->object->SetActive(total > 0);
    totalCardsText->SetText(LocText(total == 1 ? "txtChestTower" : "txtChestTowers", {std::to_string(total)}).Get());
}

void ChestFacts::ShowChances(const ChestInfo& chest) {
    std::vector<std::string> lines;
    const char* heading = "txtExtraCardChances";
    for (const RarityInfo& rarity : RarityInfo::all) {
        const ChestCards& cards = chest.cards[rarity.Order()];
        if (!(cards.extraCardChance > 0)) continue;
        // Chooses the wording: a chance of one more card if some are guaranteed, otherwise a
        // chance of getting the rarity at all.
        const bool isOneMore = cards.guaranteed > 0;
        const std::string tag =
            isOneMore ? fmt::format("Extra{}Container", rarity.word) : fmt::format("{}Chance", rarity.word);
        // The chance is stored as a fraction, so 0.125 becomes 12.5. Six significant digits hide
        // rounding noise from the multiplication.
        const std::string chance = DecimalText(fmt::format("{:.6g}", cards.extraCardChance * 100));
        lines.push_back(fmt::format("{} {}", rarity.icon, LocText(tag, {chance}).Get()));
        // There is one heading for all lines, and the last precious rarity with a chance decides
        // it. Without one, the default stays.
        if (IsPrecious(rarity)) heading = isOneMore ? "txtExtraCardChances" : "CardChances";
    }
    extraCardsContainer->SetActive(!lines.empty());
    extraCardsText->SetText(LocText(heading).Get());
    chancesText->SetText(fmt::format("{}", fmt::join(lines, "\n")));
}

// The template needs children named "Icon", "Amount" and "Caption", because the results of `Find`
// are used without a check.
void ChestFacts::AddFact(engine::SceneObject& section, const std::string& picture, const std::string& amount,
                         const std::string& caption) const {
    section.SetActive(true);
    const engine::SceneObject& fact = *engine::Instantiate(*factPrefab, &section);
    fact.Find("Icon")->GetComponent<engine::Image>()->SetPicture(picture);
    fact.Find("Amount")->GetComponent<engine::Label>()->SetText(amount);
    fact.Find("Caption")->GetComponent<engine::Label>()->SetText(caption);
}
