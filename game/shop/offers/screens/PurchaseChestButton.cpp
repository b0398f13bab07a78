#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/screens/ChestPurchaseWindow.h"
#include "game/shop/offers/ShopChests.h"
#include "game/shop/shelves/screens/ShopOffer.h"
#include "game/ui/widgets/PriceButton.h"

/// Sells one of the chests in `ShopChests`. Its window shows the possible contents, and takes the payment in gems.
class PurchaseChestButton : public ShopOffer {
public:
    Chests::ChestType chestType{};

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("chestType", chestType);
    }

    void OnStart() override {
        if (!UserData::Available()) return;
        UserData::OnTourChange.Subscribe(this, &PurchaseChestButton::UpdateInfo);
        ShopChests::OnPricesChanged.Subscribe(this, &PurchaseChestButton::UpdateInfo);
        UpdateInfo();
    }

    void ShopItemClickEvent() override {
        const auto price = ShopChests::PriceOf(chestType);
        if (!price || window) return;
        window = &ChestPurchaseWindow::Open();
        window->Initialize(*Chests::GetChestInfo(chestType, UserData::Instance()->Arena()), price->amount, true);
    }

private:
    void UpdateInfo() {
        const auto price = ShopChests::PriceOf(chestType), usual = ShopChests::UsualPrice(chestType);
        object->SetActive(price.has_value());
        if (!price) return;
        PriceTag().Show(*price, price != usual ? fmt::format("<s>{}</s>", usual->amount) : "");
        ShowCard({.title = LocText::Final(Chests::GetChestNameFromType(chestType)),
                  .picture = engine::Picture(Chests::GetChestSprite(chestType)),
                  .amount = {"txtArenaNumber", {std::to_string(UserData::Instance()->Arena() + 1)}},
                  .isFeatured = price != usual});
    }

    engine::Ref<ChestPurchaseWindow> window;
};

static const engine::Registered<PurchaseChestButton> registeredPurchaseChestButton;
