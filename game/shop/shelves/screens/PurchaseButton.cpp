#include "game/shop/shelves/screens/PurchaseButton.h"

#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/ui/effects/Floating.h"
#include "game/ui/framework/ExtensionMethods.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/widgets/PriceButton.h"

static const engine::Registered<PurchaseButton> registeredPurchaseButton;

void PurchaseButton::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("productId", productId)("productIndex", productIndex)("picture", picture);
    f("originalProductId", originalProductId);
}

void PurchaseButton::OnCreate() {
    ShopOffer::OnCreate();
    Purchaser::onPurchaserInitialized.Subscribe(this, &PurchaseButton::SetInfo);
    Purchaser::onItemPurchased.Subscribe(this, [this](const Order&) { SetInfo(); });
}

const IAPItem* PurchaseButton::TakeItem() {
    const int index = productId.empty() ? Purchaser::GetItemIndex(productIndex) : Purchaser::GetItemIndex(productId);
    const IAPItem* item = index >= 0 ? IAPCatalog::OnSale(IAPCatalog::Items()[index].productID) : nullptr;
    if (item == nullptr || !SoldItem(*item).CanBeGiven()) return nullptr;
    shown = *item;
    return &*shown;
}

void PurchaseButton::ShowPrice() const {
    const Price price = Purchaser::PriceOf(productId);
    const Price former = Purchaser::PriceOf(originalProductId);
    PriceTag().Show(price, former.money.empty() ? "" : fmt::format("<s>{}</s>", former.money));
    GetComponent<NbButton>()->SetInteractable(!price.money.empty());
}

void PurchaseButton::SetInfo() {
    const IAPItem* item = TakeItem();
    if (item == nullptr) return object->SetActive(false);
    productId = item->productID;
    ShowPrice();
    const bool isOwned = item->productType == PType::NonConsumable && PurchaseRecords::HasPreviouslyPurchased(*item);
    if (isOwned) {
        PriceTag().ShowSoldOut("txtPurchased");
        GetComponent<NbButton>()->SetInteractable(false);
    }
    if (GetComponent<OfferCard>() == nullptr) return;

    const bool isDouble = PurchaseRecords::CountsDouble(*item);
    const std::string payout = ExtensionMethods::SpaceFormatString(item->premiumCurrency);
    GetComponent<OfferCard>()->Show({.title = LocText::Final(item->ProductName()),
                                     .picture = picture,
                                     .amount = LocText::Final(payout),
                                     .seal = LocText::Final(isDouble ? "x2" : "")});
    Parts(*object)["Extra"].SetActive(isDouble);
    Parts(*object).Get<Floating>("Extra").BeginAfter(0.25f - 0.05f * static_cast<float>(item->standardUiPosition));
    Parts(*object).Text("Extra/Label", {"txtExtraPayout", {payout}});
}

void PurchaseButton::ShopItemClickEvent() {
    if (shown) Purchaser::BuyItem(*shown, "package_shop");
}
