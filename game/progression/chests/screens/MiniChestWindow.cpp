#include "game/progression/chests/screens/MiniChestWindow.h"

#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/progression/chests/screens/ChestFacts.h"
#include "game/ui/notices/TooltipPrefab.h"
#include "game/ui/rewards/BaseRewardPrefab.h"

namespace {

using Texts = std::vector<std::string>;

void AddCurrencies(Texts& lines, const ChestInfo& chest) {
    if (chest.goldMax > 0) lines.push_back("<sprite=1> " + ChestFacts::Range(chest.goldMin, chest.goldMax));
    if (chest.gemMax > 0) lines.push_back("<sprite=0> " + ChestFacts::Range(chest.gemMin, chest.gemMax));
    if (chest.eventTickets > 0) lines.push_back(fmt::format("<sprite=12> {}", chest.eventTickets));
}

/// Returns a line for each card that the chest guarantees or is limited to. Subtracts the guaranteed cards from the
/// counts of their rarities.
Texts TakeNamedCards(ChestInfo& chest) {
    Texts lines;
    for (const auto& [id, copies] : chest.SpecialGrants())
        if (const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(id)) {
            chest.cards[RarityInfo::Of(card->rarity).Order()].guaranteed -= copies;
            lines.push_back(fmt::format("{} x{} {}", card->RarityIconString(), copies, card->Name()));
        }
    Texts allowed;
    for (const int id : chest.allowedCards)
        if (const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(id))
            allowed.push_back(fmt::format("{} x1 {}", card->RarityIconString(), card->Name()));
    for (const std::string& line : allowed)
        lines.push_back(&line == &allowed.back() ? line : LocText("txtThisOr", {line}).Get());
    return lines;
}

void AddRarities(Texts& lines, const ChestInfo& chest) {
    for (const RarityInfo& rarity : RarityInfo::all) {
        const ChestCards& cards = chest.cards[rarity.Order()];
        const int count = std::max(cards.guaranteed, 0);
        if (rarity.type == CardType::Legendary && cards.extraCardChance > 0)
            lines.push_back(fmt::format("{} x{}-{}", rarity.icon, count, count + 1));
        else if (count > 0) lines.push_back(fmt::format("{} x{}", rarity.icon, count));
    }
}

void AddCosmetics(Texts& lines, const ChestInfo& chest) {
    const auto add = [&](const auto* cosmetic, const char* tag) {
        if (cosmetic != nullptr && cosmetic->id > 0) lines.push_back(LocText(tag, {cosmetic->GetCosmeticName()}).Get());
    };
    for (const int id : chest.emotes) add(CosmeticResources::GetEmote(id), "txtNamedEmote");
    for (const int id : chest.avatars) add(CosmeticResources::GetAvatar(id), "txtNamedAvatar");
}

void ShowForTile(const ChestInfo& chest, engine::SceneObject& tile) { MiniChestWindow::Show(chest, tile); }
const engine::PermanentSubscription listening(BaseRewardPrefab::OnChestInfoRequested, &ShowForTile);

} // namespace

Texts MiniChestWindow::Lines(const ChestInfo& listed, bool showGrantNames) {
    ChestInfo chest = listed;
    const Texts named = showGrantNames ? TakeNamedCards(chest) : Texts();
    Texts lines;
    AddCurrencies(lines, chest);
    AddRarities(lines, chest);
    lines.insert(lines.end(), named.begin(), named.end());
    AddCosmetics(lines, chest);
    return lines;
}

void MiniChestWindow::Show(const ChestInfo& chest, engine::SceneObject& beside, bool showGrantNames) {
    const std::string text = fmt::format("{}\n{}", chest.ChestName(), fmt::join(Lines(chest, showGrantNames), "\n"));
    TooltipPrefab::Show(LocText::Final(text), beside, "chests/MiniChestWindow");
}
