#include "game/shop/shelves/screens/PurchaseButton.h"

/// The shop as it was before it had sections: just store buttons. Testers can still open it.
class ShopControllerDeprecated : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("SetInfos", this, &ShopControllerDeprecated::SetInfos);
    }
    void OnEnable() override { SetInfos(); }

private:
    void SetInfos() {
        for (PurchaseButton* button : object->GetComponentsInChildren<PurchaseButton>()) button->SetInfo();
    }
};

static const engine::Registered<ShopControllerDeprecated> registeredShopControllerDeprecated;
