#pragma once

#include "engine/scene/Component.h"
#include "game/ui/kit/OfferCard.h"

class PriceButton;

/// Anything for sale. All of it is one button; its child "Price" only tells the price.
class ShopOffer : public engine::Component {
public:
    /// What a tap does, once the connection is checked.
    virtual void ShopItemClickEvent() = 0;

    void OnCreate() override;

protected:
    PriceButton& PriceTag() const;
    /// On a "shop/Offer". With a text in the place of the price it is stamped, and can't be tapped.
    void ShowCard(OfferCard::Offer offer, const LocText& soldOutText = {}) const;

private:
    void OnTap();
};
