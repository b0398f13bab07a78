#pragma once

#include "game/shop/deals/DailyDeals.h"
#include "game/shop/shelves/screens/ShopOffer.h"

/// A slot of the daily deals. It is made anew whenever they change.
class DealButton : public ShopOffer {
public:
    void SetSlot(int slot);

protected:
    virtual void SetInfo(const DailyPlayerDynamic& deal) = 0;
    /// With the deal's price, or stamped.
    void ShowDeal(const DailyPlayerDynamic& deal, OfferCard::Offer offer, std::string priceNote = {}) const;

    DailyDeals::Ticket ticket;
};
