/*
 * Keeps a button's label and enabled state in step with a price. `Show` and `ShowSoldOut` store
 * what to display, connect the button on first use and redraw it. Changes of the player's balances
 * or tickets redraw it again, because the text also tells whether the price is affordable. A tap
 * is judged by the price at that moment and goes either to `onBuy` or to the two events for a
 * shortfall.
 */
#include "game/ui/widgets/PriceButton.h"

#include "game/core/texts/AmountText.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/localization/LocalizedTMPro.h"

#include <fmt/core.h>

static const engine::Registered<PriceButton> registeredPriceButton;

void PriceButton::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("buy", onBuy)("short", onShort);
}

/// A button may be filled before it is first shown, so this can't wait for `OnCreate`.
void PriceButton::Connect() {
    // `button` doubles as the mark that the subscriptions exist, so a second `Show` doesn't
    // subscribe again.
    if (button) return;
    button = GetComponent<NbButton>();
    label = object->Find("Label")->GetComponent<LocalizedTMPro>();
    button->onClick.Subscribe(this, &PriceButton::OnTap);
    UserData::OnFreemiumChange.Subscribe(this, [this](int) { Refresh(); });
    UserData::OnPremiumChange.Subscribe(this, [this](int) { Refresh(); });
    UserData::OnEventTicketChange.Subscribe(this, [this](bool) { Refresh(); });
}

void PriceButton::Show(const Price& shown, std::string note) {
    price = shown;
    priceNote = std::move(note);
    // A sold-out text left from before would keep hiding the price, as `Refresh` and `OnTap` test
    // it first.
    soldOutText = {};
    Connect();
    Refresh();
}

void PriceButton::ShowSoldOut(LocText text) {
    soldOutText = std::move(text);
    Connect();
    Refresh();
}

std::string PriceButton::TextOf(const Price& price) {
    if (price.IsFree()) return LocText("txtFree").Get();
    if (price.kind == Price::Kind::Ad) return "<sprite=20> " + LocText("txtWatchAdPrice").Get();
    if (price.kind == Price::Kind::Money) return price.money.empty() ? "N/A" : price.money;
    const int icon = price.kind == Price::Kind::Gems ? 0 : price.kind == Price::Kind::Coins ? 1 : 12;
    return price.IsUnaffordable()
               ? fmt::format("<sprite={}> <color=dangerLight>{}</color>", icon, GroupedText(price.amount))
               : fmt::format("<sprite={}> {}", icon, GroupedText(price.amount));
}

void PriceButton::Refresh() {
    button->SetInteractable(!IsSoldOut() && !(price.kind == Price::Kind::Money && price.money.empty()));
    if (IsSoldOut()) label->Show(soldOutText);
    else label->SetText(TextOf(price) + (priceNote.empty() ? "" : " <size=30>" + priceNote + "</size>"));
}

void PriceButton::OnTap() {
    if (IsSoldOut()) return;
    if (!price.IsUnaffordable()) return onBuy();
    // Hands out a copy, so the subscribers keep the same price even if one of them calls `Show` on
    // this button.
    OnShortOf(Price(price));
    onShort();
}
