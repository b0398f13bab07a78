#include "game/ui/kit/OfferCard.h"

#include "game/ui/kit/Parts.h"

static const engine::Registered<OfferCard> registeredOfferCard;

void OfferCard::Show(const Offer& offer) {
    const Parts parts(*object);
    parts.Text("Title", offer.title);
    parts.Picture("Goods/Picture", offer.picture);
    parts.Text("Amount", offer.amount);
    parts["Seal"].SetActive(!offer.seal.IsEmpty() && !offer.isSoldOut);
    parts.Text("Seal/Label", offer.seal);
    parts.Picture("Plate", engine::Picture(offer.isFeatured ? "UI/tile_ready" : "UI/tile"));
    parts["SoldOut"].SetActive(offer.isSoldOut);
}
