#pragma once

#include "engine/scene/Component.h"
#include "game/ui/kit/OfferCard.h"

class PriceButton;

/// Base class for most offers in the shop. The whole offer is one button; its child "Price" only shows the price.
class ShopOffer : public engine::Component {
public:
    /// Called when the offer is tapped, after the connection has been checked.
    virtual void ShopItemClickEvent() = 0;

    void OnCreate() override;

protected:
    PriceButton& PriceTag() const;
    /// Fills a "shop/Offer". If `soldOutText` is set, it replaces the price, and the offer can't be tapped.
    void ShowCard(OfferCard::Offer offer, const LocText& soldOutText = {}) const;

private:
    void OnTap();
};
