#include "game/exchange/ExchangeSettings.h"

#include "engine/core/Json.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/pools/CardPools.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/texts/LocText.h"
#include "game/core/utilities/NbRandom.h"
#include "game/persistence/record/UserData.h"

#include <fmt/format.h>

void ExchangeInput::Describe(engine::Fields& f) {
    f("rarity", rarity)("minArena", minArena)("count", count)("cost", cost)("usesGems", usesGems);
}

void ExchangeOutput::Describe(engine::Fields& f) {
    f("playerIn1", playerIn1)("playerIn2", playerIn2)("playersOut", playersOut);
}

void ExchangeSettingsCatalog::Describe(engine::Fields& f) {
    f("exchangeEnabled", exchangeEnabled)("exchangeDayOfWeek", exchangeDayOfWeek)("exchangeUses", exchangeUses);
    f("exchangeInputs", exchangeInputs)("exchangeOutputs", exchangeOutputs)("cardPool", cardPool);
}

ExchangeSettingsCatalog ExchangeSettingsCatalog::BuiltIn() {
    return {.exchangeEnabled = true,
            .exchangeUses = 8,
            .exchangeInputs = {{.rarity = "Legendary", .count = 1, .cost = 40, .usesGems = true}}};
}

void ExchangeSettingsCatalog::Check(CatalogCheck& check) const {
    constexpr int maxCopies = 1'000'000;
    check.That(exchangeDayOfWeek >= 0 && exchangeDayOfWeek <= 6, "invalid day of the week: {}", exchangeDayOfWeek);
    check.That(exchangeUses >= 0, "invalid number of uses: {}", exchangeUses);
    for (const ExchangeInput& input : exchangeInputs) {
        check.That(RarityInfo::IsRarity(input.rarity), "unknown rarity: {}", input.rarity);
        check.That(std::ranges::count(exchangeInputs, input.rarity, &ExchangeInput::rarity) == 1, "{} is listed twice",
                   input.rarity);
        check.That(input.count >= 1 && input.count <= maxCopies && input.cost >= 0, "{} has an invalid count or cost",
                   input.rarity);
    }
    for (const ExchangeOutput& output : exchangeOutputs)
        check.That(!output.playersOut.empty(), "the cards {} and {} have no result", output.playerIn1,
                   output.playerIn2);
}

void ExchangeSettingsCatalog::Audit(CatalogCheck& check) const {
    const Inventory& cards = *Inventory::Instance();
    for (const ExchangeInput& input : exchangeInputs)
        check.That(cards.GetPoolOfAvailableCards(input.rarity, input.minArena).size() >= 3,
                   "arena {} has fewer than three {} cards", input.minArena, input.rarity);
    for (const ExchangeOutput& output : exchangeOutputs) {
        std::vector<int> named = output.playersOut;
        named.insert(named.end(), {output.playerIn1, output.playerIn2});
        for (const int id : named) check.That(cards.GetPlayerInfoStatic(id) != nullptr, "there is no card {}", id);
    }
}

ExchangeSettings& ExchangeSettings::Current() {
    static ExchangeSettings ofThisRun(NbGameManager::settings.exchangeSettings);
    return ofThisRun;
}

ExchangeSettings::ExchangeSettings(const std::string& json) : settings(ExchangeSettingsCatalog::BuiltIn()) {
    if (json.empty()) return;
    try {
        const auto published = engine::FromJson<std::optional<ExchangeSettingsCatalog>>(json);
        if (!published) return;
        CatalogCheck check;
        published->Check(check);
        if (!check.mistakes.empty()) throw std::invalid_argument(check.mistakes.front());
        settings = *published;
    } catch (const std::exception& failure) {
        engine::Log::Warning("The published exchange settings are invalid: {}", failure.what());
    }
}

const ExchangeInput* ExchangeSettings::InputFor(const std::string& rarity) const {
    const auto found = std::ranges::find(settings.exchangeInputs, rarity, &ExchangeInput::rarity);
    return found != settings.exchangeInputs.end() ? &*found : nullptr;
}

std::string ExchangeSettings::GetInputsString() const {
    std::vector<std::string> names;
    for (const ExchangeInput& input : settings.exchangeInputs)
        names.push_back(fmt::format("{} ({})", LocText("txt" + input.rarity).Get(), input.count));
    return fmt::format("{}", fmt::join(names, ", "));
}

void ExchangeSettings::OverrideInputs(bool common, bool rare, bool epic, bool legendary, int cost, bool usesGems) {
    constexpr std::array counts{25, 10, 5, 1};
    const std::array accepted{common, rare, epic, legendary};
    settings.exchangeInputs.clear();
    for (const RarityInfo& rarity : RarityInfo::all)
        if (accepted[rarity.Order()])
            settings.exchangeInputs.push_back(
                {rarity.word, UserData::Instance()->Arena(), counts[rarity.Order()], cost, usesGems});
}

const ExchangeOutput* ExchangeSettings::OutputFor(int card1, int card2) const {
    for (const ExchangeOutput& output : settings.exchangeOutputs)
        if (output.playerIn1 == card1 && output.playerIn2 == card2) return &output;
    return nullptr;
}

const PlayerInfoStatic* ExchangeSettings::GetOutputPlayer(const PlayerInfoStatic& player1,
                                                          const PlayerInfoStatic& player2) const {
    if (const ExchangeOutput* fixed = OutputFor(player1.id, player2.id))
        return Inventory::Instance()->GetPlayerInfoStatic(
            fixed->playersOut.at(NbRandom::Range(0, static_cast<int>(fixed->playersOut.size()))));

    std::vector<int> used{player1.id, player2.id};
    const auto drawn = CardPools::GetCardsFromPoolByRarity(CardPools::GetPool(settings.cardPool), player1.rarity, 1,
                                                           {.existingUsedCards = &used});
    if (!drawn.empty()) return drawn.front();
    engine::Log::Warning(
        "Pool roll returned an empty list meaning it couldn't find anything. Returning null for GetOutputPlayer.");
    return nullptr;
}
