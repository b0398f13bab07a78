#pragma once

#include "engine/scene/BoundEvent.h"
#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"
#include "game/economy/Price.h"

class LocalizedTMPro;
class NbButton;

/// The button under everything that has a price. Layout "ui/PriceButton":
///
///     <object name="Buy" layout="ui/PriceButton"> <PriceButton on.buy="CardWindow.Purchase"/> </object>
///
/// It takes nothing itself: whoever hears `onBuy` pays. Until it is told a price, it leaves label and taps alone.
class PriceButton : public engine::Component {
public:
    /// Tapped by a player who can afford it.
    engine::BoundEvent onBuy;
    /// Tapped by one who can't. He is shown the way to the shop in any case.
    engine::BoundEvent onShort;
    /// Any of them was tapped in vain.
    inline static engine::Event<const Price&> OnShortOf;

    /// The note follows the price in small letters: "2/3". A price in money that isn't known yet can't be tapped.
    void Show(const Price& shown, std::string note = {});
    void ShowSoldOut(LocText text = "txtSoldOut");

    bool IsSoldOut() const { return !soldOutText.IsEmpty(); }

    /// "<sprite=0> 250", "Free": for where a price is only told.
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
