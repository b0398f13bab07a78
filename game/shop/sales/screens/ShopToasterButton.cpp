/*
 * Shows the sale through a carousel item component on its own object, and stays hidden from
 * creation until it is given a sale.
 */
#include "game/shop/sales/screens/ShopToasterButton.h"

#include "game/shop/sales/screens/OfferCarouselItems.h"

static const engine::Registered<ShopToasterButton> registeredShopToasterButton;

void ShopToasterButton::OnCreate() {
    SceneSingleton::OnCreate();
    SetSaleInfo(nullptr);
}

void ShopToasterButton::SetSaleInfo(const CurrentSale* sale) {
    object->SetActive(sale != nullptr);
    if (sale != nullptr) GetComponent<SaleOfferCarouselItem>()->Initialize(*sale);
}
