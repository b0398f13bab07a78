#include "engine/scene/Layout.h"
#include "game/shop/offers/screens/CurrencyWindow.h"
#include "game/shop/shelves/screens/ShopOffer.h"
#include "game/ui/framework/ExtensionMethods.h"
#include "game/ui/widgets/PriceButton.h"

/// Offers coins for gems.
class PurchaseCoinsButton : public ShopOffer {
public:
    static constexpr int pictures = 4;

    void Init(const CurrencyXcInfo& shown) {
        offer = shown;
        PriceTag().Show(Price::Gems(offer.cost));
        ShowCard({.title = Name(),
                  .picture = Picture(),
                  .amount = LocText::Final(ExtensionMethods::SpaceFormatString(offer.payout))});
    }

    void ShopItemClickEvent() override {
        if (auto* window = ConfirmWindow::Open<CurrencyWindow>("shop/CurrencyWindow"))
            window->Initialize(offer, Picture(), Name(),
                               "<sprite=1> " + ExtensionMethods::SpaceFormatString(offer.payout));
    }

private:
    LocText Name() const {
        return LocalizationManager::HasText(offer.title) ? LocText(offer.title) : LocText::Final(offer.title);
    }
    engine::Picture Picture() const {
        return engine::Picture(fmt::format("Icons/Shop/coins_{}", std::clamp(offer.imageIndex, 0, pictures - 1)));
    }

    CurrencyXcInfo offer;
};

/// Fills its object with all offers of coins for gems.
class CurrencyExchange : public engine::Component {
public:
    void OnStart() override {
        for (const CurrencyXcInfo& offer : CurrencyXcCatalog::Current().entries) {
            engine::SceneObject* button = engine::Instantiate(engine::Layout::Template("shop/CoinOffer"), object);
            button->name = fmt::format("Coins{}", button->SiblingIndex());
            button->GetComponent<PurchaseCoinsButton>()->Init(offer);
        }
    }
};

static const engine::Registered<CurrencyExchange> registeredCurrencyExchange;
static const engine::Registered<PurchaseCoinsButton> registeredPurchaseCoinsButton;
