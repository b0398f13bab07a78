/*
 * Uses one component for both buttons, which differ only in whether they sit inside an `NbWindow`.
 * A tap in the shop opens the window, and a tap in the window starts the purchase.
 */
#include "game/persistence/record/UserData.h"
#include "game/shop/purchases/IAPItem.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/sales/screens/SaleContentsContainer.h"
#include "game/shop/shelves/screens/PurchaseButton.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"

/// Sells the pack for beginners. The button in the shop opens a window with a second button, and both disappear once
/// the pack is bought.
class StarterPack : public PurchaseButton {
public:
    void SetInfo() override {
        const IAPItem* item = UserData::Available() ? TakeItem() : nullptr;
        // Without user data, an item or a purchase still to make, the button has nothing to sell.
        if (item == nullptr || PurchaseRecords::HasPreviouslyPurchased(*item)) return Leave();
        ShowPrice();
        Parts(*object).Get<SaleContentsContainer>("Contents").Show(*item);
    }

    void ShopItemClickEvent() override {
        // `opened` keeps repeated taps from opening a second window while the first exists.
        if (Window() != nullptr) PurchaseButton::ShopItemClickEvent();
        else if (!opened) opened = StandardUIController::Instance()->OpenWindow("shop/StarterPackWindow");
    }

private:
    NbWindow* Window() const { return object->GetComponentInParent<NbWindow>(); }
    void Leave() const {
        // The button in the window takes the whole window with it.
        if (Window() != nullptr) Window()->CloseWindow();
        else object->SetActive(false);
    }

    engine::Ref<engine::SceneObject> opened;
};

static const engine::Registered<StarterPack> registeredStarterPack;
