#include "game/progression/chests/screens/home/ChestPanels.h"

#include "engine/ui/RectTransform.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

static const engine::Registered<ChestPanels> registeredChestPanels;

void ChestPanels::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("wonChests", wonChests)("chestSystem", chestSystem)("luckyDrop", luckyDrop);
    f("freeChests", freeChests)("goalChest", goalChest);
}

void ChestPanels::OnCreate() {
    if (!UserData::Available() || !Inventory::FinishedLoading()) return;
    const ArenaCatalog& catalog = ArenaCatalog::Current();
    const bool opensByItself = NbGameManager::settings.autoOpenChests;
    chestSystem->SetActive(catalog.showChests && !opensByItself);
    luckyDrop->SetActive(catalog.showLuckyDrop && opensByItself);
    freeChests->SetActive(!catalog.hideFreeChests);
    goalChest->SetActive(catalog.showCoopMode);

    if (catalog.chestsAnchor == 0 || catalog.chestsAnchor == 2) return; // below, where the layout has them
    const glm::vec2 place{0.5f, catalog.chestsAnchor == 1 ? 0.66f : 0.42f};
    engine::RectTransform::Of(*wonChests).SetAnchors(place, place);
}
