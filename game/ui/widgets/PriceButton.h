#pragma once

#include "engine/scene/BoundEvent.h"
#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"
#include "game/economy/Price.h"

class LocalizedTMPro;
class NbButton;

/// A button that shows a price. Layout "ui/PriceButton":
///
///     <object name="Buy" layout="ui/PriceButton"> <PriceButton on.buy="BattlePassPurchasePopup.BuyPass"/> </object>
///
/// The button doesn't take the payment: the code that handles `onBuy` does. Until `Show` or `ShowSoldOut` is called, it
/// doesn't change its label or react to taps.
class PriceButton : public engine::Component {
public:
    /// Raised when the player taps the button and can afford the price.
    engine::BoundEvent onBuy;
    /// Raised when the player taps the button but can't afford the price. In the menu, they are told what they lack
    /// even without a subscriber.
    engine::BoundEvent onShort;
    /// Like `onShort`, but raised for every price button.
    inline static engine::Event<const Price&> OnShortOf;

    /// Shows `note` after the price in small letters, such as "2/3". A price in real money that isn't known yet
    /// disables the button.
    void Show(const Price& shown, std::string note = {});
    void ShowSoldOut(LocText text = "txtSoldOut");

    bool IsSoldOut() const { return !soldOutText.IsEmpty(); }

    /// Returns the price as text, such as "<sprite=0> 250" or "Free".
    static std::string TextOf(const Price& price);

    void Describe(engine::Fields& f) override;

private:
    void Connect();
    void Refresh();
    void OnTap();

    Price price;
    std::string priceNote;
    LocText soldOutText;
    engine::Ref<NbButton> button;
    engine::Ref<LocalizedTMPro> label;
};
