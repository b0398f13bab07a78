/*
 * Connects the promo popup's input field and buttons to `PromoCodeController`. Requests go out
 * through `RedeemCode` or `GrantPromoFromWeb`, and the answers come back as events, not as return
 * values. The waiting event sets `isWaiting` through `Show`, and a result or a failure clears it
 * the same way. Both buttons follow that flag, so neither can be used while an answer is pending.
 */
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/TextInput.h"
#include "game/core/NbGameManager.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/shop/promo/PromoCodeController.h"
#include "game/shop/promo/PromoInfo.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/framework/WindowSwitch.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/popups/PopupControl.h"

/// Redeems a promo code, or collects one that waits for the player. While the server is being asked, the popup can't be
/// closed by accident.
class PromoCodePopup : public engine::Component {
public:
    std::size_t minimumCharacters = 3; ///< A code needs more characters than this.

    // `minimumCharacters` isn't listed here, so it keeps the default from the code.
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("inputField", inputField)("redeemButton", redeemButton)("collectButton", collectButton);
        f.Method("OnRedeemButtonClick", this, &PromoCodePopup::OnRedeemButtonClick);
        f.Method("Collect", this, &PromoCodePopup::Collect);
    }

    void OnCreate() override {
        PromoCodeController::onWaitingForResultsE.Subscribe(this, [this] { Show(true, "txtPromoWaiting"); });
        PromoCodeController::onRedeemFailedE.Subscribe(
            this, [this](const std::string&, const LocText& why) { Show(false, why); });
        PromoCodeController::onPromoResultReturnE.Subscribe(this, &PromoCodePopup::ResultReturn);
        inputField->onChanged.Subscribe(this, [this](const std::string&) { ValidateInput(); });
        // Submitting from the keyboard takes the same path as the button, so the checks in
        // `OnRedeemButtonClick` apply even while the button is disabled.
        inputField->onSubmitted.Subscribe(this, [this](const std::string&) { OnRedeemButtonClick(); });
        // Sets the buttons before the first edit; otherwise they would keep their initial state
        // until the text changes.
        ValidateInput();
    }

private:
    // The comparison is strict: with a minimum of 3, "ABC" is refused and "ABCD" is accepted.
    bool CanRedeem() const { return !isWaiting && inputField->Text().size() > minimumCharacters; }

    void ValidateInput() {
        redeemButton->SetInteractable(CanRedeem());
        // Collecting needs no typed code, so only a pending request disables it.
        collectButton->SetInteractable(!isWaiting);
    }

    void OnRedeemButtonClick() {
        // The text is tested first, so a code that is too short never gets as far as the
        // connection check.
        if (CanRedeem() && NbGameManager::ConnectionCheck()) PromoCodeController::RedeemCode(inputField->Text());
    }

    void Collect() {
        if (NbGameManager::ConnectionCheck()) PromoCodeController::GrantPromoFromWeb();
    }

    void ResultReturn(const std::string&, const PromoInfo& promo) {
        // Ends the waiting state and clears the status before the window is closed, so the locks
        // set by `Show` are lifted first.
        Show(false, {});
        GetComponent<NbWindow>()->CloseWindow();
        if (promo.grant_korvane_pass) ToasterManager::Toast("PromoKorvanePassGranted");
    }

    // Switches the whole popup between waiting and idle. `isWaiting` has to be set before
    // `ValidateInput` runs, because the buttons are derived from it.
    void Show(bool waits, const LocText& status) {
        isWaiting = waits;
        NbWindow& window = *GetComponent<NbWindow>();
        // While waiting, native closing is turned off and the popup accepts only a manual close;
        // both are restored when the answer arrives.
        window.OverrideCanNativeClose(!waits);
        window.popupControl->manualCloseOnly = waits;
        Parts(*object).Text("Frame/Content/Status", status);
        ValidateInput();
    }

    engine::Ref<engine::TextInput> inputField;
    engine::Ref<engine::Button> redeemButton, collectButton;
    bool isWaiting = false;
};

static const engine::Registered<PromoCodePopup> registeredPromoCodePopup;

// The catalog is read when the lambda is called, not when this static object is constructed.
static const WindowSwitch promoCodesAreOn("menu/PromoCodes", [] { return ArenaCatalog::Current().showPromoCodes; });
