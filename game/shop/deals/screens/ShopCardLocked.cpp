#include "game/shop/deals/screens/DealButton.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"

/// Shows a locked slot.
class ShopCardLocked : public DealButton {
public:
    void ShopItemClickEvent() override {
        if (unlockArena >= 1) ToasterManager::Toast({"txtSlotUnlocksAt", {std::to_string(unlockArena)}});
    }

private:
    void SetInfo(const DailyPlayerDynamic& deal) override {
        unlockArena = deal.payout;
        Parts(*object).Text("Text", {"txtDealUnlocksAt", {std::to_string(unlockArena)}});
    }

    int unlockArena = -1;
};

static const engine::Registered<ShopCardLocked> registeredShopCardLocked;
