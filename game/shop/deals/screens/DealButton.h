#pragma once

#include "game/shop/deals/DailyDeals.h"
#include "game/shop/shelves/screens/ShopOffer.h"

/// Shows a slot of the daily deals. Recreated whenever the deals change.
class DealButton : public ShopOffer {
public:
    void SetSlot(int slot);

protected:
    virtual void SetInfo(const DailyPlayerDynamic& deal) = 0;
    /// Shows the deal's price, or a text such as "Purchased" if it can't be bought any more.
    void ShowDeal(const DailyPlayerDynamic& deal, OfferCard::Offer offer, std::string priceNote = {}) const;

    DailyDeals::Ticket ticket;
};
