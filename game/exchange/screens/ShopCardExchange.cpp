/*
 * Keeps the exchange's entry in the shop in step with the schedule. UpdateDisplay sets the
 * countdown, the matching container and the number of exchanges left. It runs at the start, on a
 * new day and before the window opens, while a change in the exchange count refreshes only that
 * number.
 */
#include "game/exchange/screens/ShopCardExchange.h"

#include "game/core/time/Calendar.h"
#include "game/exchange/CardExchange.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/notices/TooltipButton.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/CountdownLabel.h"

static const engine::Registered<ShopCardExchange> registeredShopCardExchange;

void ShopCardExchange::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("timerText", timerText)("openCloseText", openCloseText)("exchangesLeftText", exchangesLeftText);
    f("activeContainer", activeContainer)("inactiveContainer", inactiveContainer)("tooltip", tooltip);
    f.Method("OpenExchangePopup", this, &ShopCardExchange::OpenExchangePopup);
}

void ShopCardExchange::OnStart() {
    if (!UserData::Available()) return;
    UpdateDisplay();
    Calendar::onNewDay.Subscribe(this, &ShopCardExchange::UpdateDisplay);
    UserData::OnExchangeCountChange.Subscribe(this, &ShopCardExchange::SetExchangeCountText);
}

void ShopCardExchange::UpdateDisplay() {
    // Comes before the check, so that it also runs while the exchange is disabled.
    CardExchange::ScheduleReminder();
    if (!CardExchange::IsExchangeEnabled()) return object->SetActive(false);
    // The time is when the current state ends: the closing time if open, the opening time if not.
    const auto [isOpen, until] = CardExchange::IsExchangeOpen();
    openCloseText->Show(isOpen ? "txtExchangeFinishesIn" : "txtExchangeStartsIn");
    timerText->CountTo(until);
    activeContainer->SetActive(isOpen);
    inactiveContainer->SetActive(!isOpen);
    SetExchangeCountText();
}

void ShopCardExchange::SetExchangeCountText() {
    exchangesLeftText->Show({"txtExchangesLeft", {std::to_string(CardExchange::RemainingExchanges())}});
}

void ShopCardExchange::OpenExchangePopup() {
    // The exchange may have opened or closed since the last update, and the container tested next
    // must reflect that.
    UpdateDisplay();
    // If the update has just hidden a disabled exchange, IsActive() is false and no tooltip
    // appears.
    if (activeContainer->IsActive()) StandardUIController::Instance()->OpenWindow("exchange/ExchangeWindow");
    else if (IsActive()) tooltip->ShowTooltip();
}
