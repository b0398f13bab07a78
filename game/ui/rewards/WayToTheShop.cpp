// When players tap a price that they can't pay, tells them what they lack, and offers the shop if it sells that.

#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/PriceButton.h"

namespace {

void OfferTheShop(const Price& price) {
    if (price.kind == Price::Kind::Tickets) ToasterManager::Toast("txtOutOfTickets"); // the shop doesn't sell tickets
    else if (StandardUIController::Available())
        StandardUIController::Instance()->ShowPinchPopup(price.kind == Price::Kind::Gems);
}

const engine::PermanentSubscription offeringTheShop(PriceButton::OnShortOf, &OfferTheShop);

} // namespace
