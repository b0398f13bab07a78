/*
 * Turns a store item into a row of tiles, one for each of its goods, with a plus sign between
 * neighbours. When there are too many goods, the minor ones move to a line of text below. A tile
 * for a chest also shows small cards for what the chest names.
 */
#include "game/shop/sales/screens/SaleContentsContainer.h"

#include "engine/scene/Layout.h"
#include "game/cards/inventory/Inventory.h"
#include "game/goods/RewardKind.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/sales/SaleContents.h"
#include "game/ui/cards/SmallCard.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/rewards/SimpleRewardPrefab.h"

#include <fmt/format.h>

static const engine::Registered<SaleContentsContainer> registeredSaleContentsContainer;

namespace {

/// Returns a heading for goods whose caption doesn't say what they are. Empty for other goods.
LocText HeadingOfTile(const RewardLine& line) {
    if (line.Is("Card")) return RewardLook::Of(line).value().name;
    const bool isCosmetic = line.Is("Emote") || line.Is("Avatar");
    return isCosmetic ? RewardKind::Named(line.rewardType)->popupTitle : LocText();
}

/// Returns the cards that a chest is guaranteed to contain, or is limited to.
std::vector<int> CardsNamedBy(const RewardLine& line) {
    const auto type = line.Is("Chest") ? Chests::ParseChestType(line.rewardId) : std::nullopt;
    const ChestInfo* chest = type ? Chests::GetChestInfo(*type, line.rewardArena) : nullptr;
    // A chest that conceals its grants names no cards, so the tile doesn't give them away.
    if (chest == nullptr || chest->concealCardGrants) return {};
    std::vector<int> ids;
    // Guaranteed cards go first, so that they get the slots if there are too few for all cards.
    for (const auto& [id, copies] : chest->SpecialGrants()) ids.push_back(id);
    ids.insert(ids.end(), chest->allowedCards.begin(), chest->allowedCards.end());
    return ids;
}

} // namespace

void SaleContentsContainer::Show(const IAPItem& item) {
    const Parts parts(*object);
    // `Show` may be called again, so the old tiles are removed first. The loop needs `Destroy` to
    // take the child out of the list at once.
    engine::SceneObject& tiles = parts["Tiles"];
    while (!tiles.Children().empty()) engine::Destroy(tiles.Child(0));

    const Goods goods = SaleContents::Of(item);
    const bool hasPrecious = !std::ranges::all_of(goods, &SaleContents::IsMinor);
    std::vector<std::string> rows;
    for (const RewardLine& line : goods) {
        // Five goods of which two are minor give three tiles and two captions. If only one is
        // minor, there are four tiles, so `maxTiles` doesn't limit precious goods.
        if (goods.size() > maxTiles && hasPrecious && SaleContents::IsMinor(line)) {
            rows.push_back(RewardLook::Of(line).value().Caption(line.amount).Get());
            continue;
        }
        // Looks at the tiles, not at the position in `goods`, because the first goods may have
        // gone to the text.
        if (!tiles.Children().empty()) engine::Instantiate(engine::Layout::Template("shop/SalePlus"), &tiles);
        AddTile(line);
    }
    parts.Text("Rows", LocText::Final(rows.empty() ? "" : fmt::format("+ {}", fmt::join(rows, "  + "))));
}

void SaleContentsContainer::AddTile(const RewardLine& line) const {
    engine::SceneObject& tile =
        *engine::Instantiate(engine::Layout::Template("shop/SaleTile"), &Parts(*object)["Tiles"]);
    tile.GetComponent<SimpleRewardPrefab>()->SetRewardDisplay(line);
    tile.GetComponent<SimpleRewardPrefab>()->PlayEmote();
    Parts(tile).Text("Heading", HeadingOfTile(line));

    const std::vector<int> ids = CardsNamedBy(line);
    const auto slots = Parts(tile)["Grants"].Children();
    // The layout decides how many slots there are. Cards beyond them are dropped, and slots
    // without a known card are hidden.
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const PlayerInfoStatic* card = i < ids.size() ? Inventory::Instance()->GetPlayerInfoStatic(ids[i]) : nullptr;
        slots[i]->SetActive(card != nullptr);
        if (card != nullptr) slots[i]->GetComponent<SmallCard>()->Show(*card);
    }
}
