#include "game/shop/offers/screens/CurrencyWindow.h"

#include "game/shop/purchases/Purchaser.h"
#include "game/shop/reports/ShopReports.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<CurrencyWindow> registeredCurrencyWindow;

void CurrencyWindow::Initialize(const CurrencyXcInfo& offered, const engine::Picture& picture, const LocText& name,
                                const std::string& payoutText) {
    offer = offered;
    ShowGoods(picture, payoutText);
    Show({"txtGetQuestion", {name.Get()}}, {}, Price::Gems(offer.cost));
}

void CurrencyWindow::Initialize(const std::string& product, const engine::Picture& picture, const LocText& name,
                                const std::string& payoutText) {
    productId = product;
    ShowGoods(picture, payoutText);
    Show(name, {}, Purchaser::PriceOf(productId));
}

void CurrencyWindow::ShowGoods(const engine::Picture& picture, const std::string& payoutText) const {
    Parts(*object).Picture("Frame/Content/Stage/Picture", picture);
    Parts(*object).Text("Frame/Content/Payout", LocText::Final(payoutText));
}

void CurrencyWindow::Purchase() {
    if (productId.empty()) offer.Purchase();
    else Purchaser::BuyProductID(productId);
}

void CurrencyWindow::OnShort() { Report::CoinsUnaffordable(offer.payout); }
