#include "game/shop/shelves/screens/ShopOffer.h"

#include "game/core/NbGameManager.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/widgets/PriceButton.h"

void ShopOffer::OnCreate() { GetComponent<NbButton>()->onClick.Subscribe(this, &ShopOffer::OnTap); }

void ShopOffer::OnTap() {
    if (NbGameManager::ConnectionCheck()) ShopItemClickEvent();
}

PriceButton& ShopOffer::PriceTag() const { return Parts(*object).Get<PriceButton>("Price"); }

void ShopOffer::ShowCard(OfferCard::Offer offer, const LocText& soldOutText) const {
    offer.isSoldOut = !soldOutText.IsEmpty();
    GetComponent<OfferCard>()->Show(offer);
    GetComponent<NbButton>()->SetInteractable(!offer.isSoldOut);
    if (offer.isSoldOut) PriceTag().ShowSoldOut(soldOutText);
}
