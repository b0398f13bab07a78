#include "game/progression/chests/screens/home/ChestPanels.h"

#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/chests/ChestSaveContainer.h"

static const engine::Registered<ChestPanels> registeredChestPanels;

void ChestPanels::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("wonChests", wonChests)("chestSystem", chestSystem)("luckyDrop", luckyDrop);
    f("freeChests", freeChests)("goalChest", goalChest)("banners", banners);
}

void ChestPanels::OnCreate() {
    if (!UserData::Available() || !Inventory::FinishedLoading()) return;
    const ArenaCatalog& catalog = ArenaCatalog::Current();
    const bool opensByItself = NbGameManager::settings.autoOpenChests;
    chestSystem->SetActive(catalog.showChests && !opensByItself);
    luckyDrop->SetActive(catalog.showLuckyDrop && opensByItself);
    freeChests->SetActive(!catalog.hideFreeChests);
    goalChest->SetActive(catalog.showCoopMode);

    enum Anchor { AsInLayout, Top, Bottom };
    if (catalog.chestsAnchor == AsInLayout || catalog.chestsAnchor == Bottom) return;
    wonChests->SetParent(banners->Parent());
    wonChests->SetSiblingIndex(banners->SiblingIndex() + (catalog.chestsAnchor == Top ? 0 : 1));
}

void ChestPanels::OnStart() {
    if (NbGameManager::settings.autoOpenChests && UserData::Available())
        ChestSaveContainer::Instance()->OpenWaitingChests();
}
