/*
 * Creates a sale's banner button, fills it in and handles its taps. `Make` only builds the object,
 * so `SetSale` has to follow before the button can show or buy anything. `SetSale` draws the fixed
 * parts once, while `SetInfo` can run again later to bring stock, claimed state and price up to
 * date. Purchases go through `SaleOffers`, which checks the sale once more.
 */
#include "game/shop/sales/screens/PurchaseSaleButton.h"

#include "engine/core/Log.h"
#include "engine/scene/Layout.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/texts/AmountText.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/screens/MiniChestWindow.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/sales/DailySale.h"
#include "game/shop/sales/screens/SaleContentsContainer.h"
#include "game/shop/sales/screens/SaleOffers.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/widgets/CountdownLabel.h"
#include "game/ui/widgets/PriceButton.h"

static const engine::Registered<PurchaseSaleButton> registeredPurchaseSaleButton;

// Returns null if the item's chest id isn't a chest type. The chest depends on the player's arena,
// so it is looked up again on each use and not stored.
static const ChestInfo* ChestOfSale(const IAPItem& item) {
    const auto type = Chests::ParseChestType(item.chestId);
    return type ? Chests::GetChestInfo(*type, UserData::Instance()->Arena()) : nullptr;
}

void PurchaseSaleButton::Describe(engine::Fields& f) {
    PurchaseButton::Describe(f);
    f.Method("InspectChestContents", this, &PurchaseSaleButton::InspectChestContents);
    f.Method("InspectMultiSale", this, &PurchaseSaleButton::InspectMultiSale);
}

PurchaseSaleButton& PurchaseSaleButton::Make(const CurrentSale& sale, engine::SceneObject& parent,
                                             const char* usualLayout) {
    const std::string& own = sale.item.overridePrefab;
    // An empty template leads to `usualLayout`, whether the item names no layout or loading its
    // layout returned nothing.
    const engine::TemplateName layout =
        own.empty() ? engine::TemplateName() : AssetManager::LoadTemplate(BundleType::SaleBanners, own);
    engine::SceneObject& button =
        *engine::Instantiate(layout ? *layout : engine::Layout::Template(usualLayout), &parent);
    button.name = sale.item.productID;
    return *button.GetComponent<PurchaseSaleButton>();
}

engine::Picture PurchaseSaleButton::Graphic(const IAPItem& item, const char* suffix) {
    return AssetManager::LoadSprite(BundleType::SaleBanners, fmt::format("SaleBanner_{}{}", item.saleGraphic, suffix));
}

void PurchaseSaleButton::SetSale(const CurrentSale& shown, bool isInPopup, std::string origin) {
    // Use the active copy, because a step of a group may already be running with goods from older content.
    sale = DailySale::Instance().Latest(shown);
    isPopupSale = isInPopup;
    eventField = std::move(origin);
    productId = shown.item.productID;
    SetGraphics();
    SetInfo();
}

void PurchaseSaleButton::SetGraphics() const {
    const Parts parts(*object);
    const IAPItem& item = sale->item;
    parts.Get<SaleContentsContainer>("Contents").Show(item);
    // If the plain banner is missing, the transparent one is tried. For a `saleGraphic` of "X",
    // that means "SaleBanner_X" and then "SaleBanner_X_Transparent".
    const engine::Picture banner = Graphic(item, Graphic(item).IsEmpty() ? "_Transparent" : "");
    if (!banner.IsEmpty()) parts.Picture("Banner", banner);
    else engine::Log::Warning("Sale Banner names dont match template SaleBanner_X");
    parts.Picture("Emblem", Graphic(item, "_Icon"));

    parts.Text("Name", LocText::Final(item.ProductName()));
    // An item with a `promoString` shows the translation under its product ID plus ".Desc", if
    // there is one, and otherwise the string itself. Without a `promoString`, the translation
    // isn't used even if it exists.
    const std::string promoTag = item.productID + ".Desc";
    parts.Text("Promotion", !item.promoString.empty() && LocalizationManager::HasText(promoTag)
                                ? LocText(promoTag)
                                : LocText::Final(item.promoString));
    parts["Row/InspectChest"].SetActive(ChestOfSale(item) != nullptr);
    // The group button opens the group's popup, so it would be pointless inside a popup.
    parts["Row/InspectGroup"].SetActive(sale->IsGroupedSale() && !isPopupSale);

    auto& countdown = parts.Get<CountdownLabel>("Row/Facts/Countdown");
    // Captures a copy, because `SetInfo` replaces `sale` while the label keeps this function.
    countdown.write = [ending = *sale](double) { return ending.GetRemainingTimeString(); };
    countdown.CountTo(sale->End());
}

void PurchaseSaleButton::SetInfo() {
    // The base class's interface allows this call before `SetSale`, when there is no sale to show
    // yet.
    if (!sale) return;
    sale = DailySale::Instance().Latest(*sale);
    const Parts parts(*object);
    const auto [purchases, maximum] = sale->PurchaseProgress();
    // A negative maximum means there is no limit. With a maximum of 2, the sale is claimed from
    // the second purchase on. With -1 it never is.
    const bool isClaimed = maximum >= 0 && purchases >= maximum && eventField != "test_sale";
    SetPurchasesRemainingInfo(purchases, maximum);
    parts["Claimed"].SetActive(isClaimed);
    parts["Row/Facts/Countdown"].SetActive(!isClaimed);
    // A value of 1 means no advantage, so it stays hidden. The margin absorbs rounding: 1.001 is
    // hidden too, but 1.01 is shown.
    parts["Value"].SetActive(!isClaimed && sale->item.saleValue > 1.005f);
    parts.Text("Value/Label", {"txtSaleValue", {DecimalText(fmt::format("{}", sale->item.saleValue))}});
    ShowPrice();
    if (!isClaimed) return;
    PriceTag().ShowSoldOut("txtSaleClaimed");
    GetComponent<NbButton>()->SetInteractable(isPopupSale); // in a popup, a tap explains why it can't be bought
}

void PurchaseSaleButton::SetPurchasesRemainingInfo(int purchases, int maximum) const {
    // With a maximum of 3 and 1 purchase, 2 are left. After 4 purchases it is 0, not -1. Without a
    // limit this also gives 0, but then the text is left empty.
    const int left = std::max(maximum - purchases, 0);
    const std::string count = fmt::format("<color={}>{}</color>", left > 0 ? "#7dffa8" : "#ff8f9c", left);
    Parts(*object).Text("Row/Facts/Stock", maximum < 0 ? LocText() : LocText("txtInStock", {count}));
}

void PurchaseSaleButton::ShowPlaceInGroup(bool isLocked, bool followsAnother) const {
    Parts(*object)["Locked"].SetActive(isLocked);
    Parts(*object)["Arrow"].SetActive(followsAnother);
}

void PurchaseSaleButton::ShopItemClickEvent() {
    if (onTap) onTap();
    else Buy();
}

// Outside a popup, the origin given to `SetSale` isn't passed on, and the purchase is reported as
// "package_shop".
void PurchaseSaleButton::Buy() const { SaleOffers::BuySale(*sale, isPopupSale ? eventField : "package_shop"); }

void PurchaseSaleButton::InspectChestContents() {
    if (const ChestInfo* chest = ChestOfSale(sale->item))
        MiniChestWindow::Show(*chest, Parts(*object)["Row/InspectChest"], true);
}

void PurchaseSaleButton::InspectMultiSale() { SaleOffers::ShowExistingSalePopup(*sale); }
