#include "game/menu/greeting/VipFeatures.h"

#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/shop/purchases/Purchaser.h"

static const engine::Registered<VipFeatures> registeredVipFeatures;
static const StartupCheck vipFeaturesCheck{StartupCheck::Step::VipFeatures, &VipFeatures::CheckVIPFeatures};
static const engine::PermanentSubscription checkingVipAfterPurchases(Purchaser::onItemPurchased, [](const Order&) {
    VipFeatures::CheckVIPFeatures();
});

void VipFeatures::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("freeChestTimer", freeChestTimer)("topLeftButtonTransform", topLeftButtonTransform);
    f("battlePassButton", battlePassButton)("battlePassButtonPrefab", battlePassButtonPrefab);
}

void VipFeatures::CheckVIPFeatures() {
    if (!Available()) return;
    VipFeatures& page = *Instance();
    if (NbGameManager::vipEnabled && !page.battlePassButton && page.battlePassButtonPrefab)
        page.battlePassButton = engine::Instantiate(*page.battlePassButtonPrefab, page.topLeftButtonTransform.Get());
    if (page.freeChestTimer)
        page.freeChestTimer->SetActive(!NbGameManager::vipEnabled && !ArenaCatalog::Current().hideFreeChests);
}
