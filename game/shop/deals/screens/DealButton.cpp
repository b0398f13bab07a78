#include "game/shop/deals/screens/DealButton.h"

#include "game/ui/widgets/PriceButton.h"

void DealButton::SetSlot(int slot) {
    ticket = DailyDeals::TicketOf(slot);
    SetInfo(DailyDeals::Slots().at(slot));
}

void DealButton::ShowDeal(const DailyPlayerDynamic& deal, OfferCard::Offer offer, std::string priceNote) const {
    PriceTag().Show(deal.NextPrice(), std::move(priceNote));
    ShowCard(std::move(offer), deal.IsOpen() ? "" : deal.IsGift() ? "txtGiftTaken" : "txtPurchased");
}
