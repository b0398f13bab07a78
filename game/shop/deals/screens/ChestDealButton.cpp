#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/screens/ChestPurchaseWindow.h"
#include "game/shop/deals/screens/DealButton.h"
#include "game/ui/notices/ToasterManager.h"

/// Sells a chest of the daily deals.
class ChestDealButton : public DealButton {
public:
    void ShopItemClickEvent() override {
        const DailyPlayerDynamic* deal = DailyDeals::OpenDeal(ticket);
        // If the player has just got the last new card, show another deal. Otherwise, they might buy gems for this one.
        if (deal != nullptr && !deal->CanBeSold()) {
            ToasterManager::Toast("txtDealsHaveChanged");
            return DailyDeals::UnlockDailyDealSlots();
        }
        const ChestInfo* chest =
            deal != nullptr ? Chests::GetChestInfo(*deal->ChestType(), UserData::Instance()->Arena()) : nullptr;
        if (chest == nullptr || window) return;
        window = &ChestPurchaseWindow::Open();
        window->Initialize(*chest, deal->NextPrice().amount, true, true);
        window->sell = [ticket = ticket] {
            const bool isSold = DailyDeals::PurchaseChest(ticket);
            if (!isSold) ToasterManager::Toast("txtDealsHaveChanged");
            return isSold;
        };
    }

private:
    void SetInfo(const DailyPlayerDynamic& deal) override {
        const Chests::ChestType type = deal.ChestType().value();
        ShowDeal(deal, {.title = LocText::Final(Chests::GetChestNameFromType(type)),
                        .picture = engine::Picture(Chests::GetChestSprite(type))});
    }

    engine::Ref<ChestPurchaseWindow> window;
};

static const engine::Registered<ChestDealButton> registeredChestDealButton;
