/*
 * Asks for confirmation before it contacts the store: the button's method opens a popup, its OK
 * starts the restore, and the answer leads to a second popup that tells of success or failure.
 */
#include "game/shop/purchases/Purchaser.h"
#include "game/ui/shell/StandardUIController.h"

/// Asks the store for the player's permanent purchases.
class IAPRestorePurchaseButton : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("RestorePurchase", this, &IAPRestorePurchaseButton::RestorePurchase);
    }

private:
    void RestorePurchase() {
        StandardUIController::ShowGenericPopup(
            {.title = "txtMessage", .messages = {{"txtRestorePurchasedItem"}}, .cancelText = "txtCancel", .onOk = [] {
                 Purchaser::RestorePurchases(&ShowAnswer);
             }});
    }

    // Static, so the answer doesn't depend on the button still existing when it arrives.
    static void ShowAnswer(bool isRestored) {
        StandardUIController::ShowGenericPopup(
            {.title = "txtMessage", .messages = {{isRestored ? "txtPurchasesRestored" : "txtPurchaseRestoreFail"}}});
    }
};

static const engine::Registered<IAPRestorePurchaseButton> registeredIAPRestorePurchaseButton;
