#include "game/shop/purchases/Purchaser.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/shell/PurchaseSuccessOverlay.h"
#include "game/ui/shell/StandardUIController.h"

/// The menu's windows for a purchase: one to wait for the store, a thank-you that grants the order when the player taps
/// OK, and one that says why a purchase failed. Orders that arrived outside the menu get their thank-you when the menu
/// opens, one after the other.
class PurchaseWindows : public engine::Component {
public:
    static constexpr double patienceSeconds = 10;

    void OnCreate() override {
        Purchaser::onPurchaseStarted.Subscribe(this, &PurchaseWindows::ShowProcessing);
        Purchaser::onPurchaseFailed.Subscribe(this, &PurchaseWindows::ShowFailure);
        Purchaser::onOrderWaiting.Subscribe(this, &PurchaseWindows::OnOrderWaiting);
        services::Store::Instance().onDialog.Subscribe(this, [this](const auto&) { HideProcessing(); });
        services::Store::Instance().onDialogAnswered.Subscribe(this, &PurchaseWindows::ShowProcessing);
    }

    void OnStart() override { OnOrderWaiting(); }

private:
    void ShowProcessing() {
        HideProcessing();
        processing = StandardUIController::Instance()->OpenWindow("popups/ProcessingTransaction");
        patience = CallLaterInRealTime(patienceSeconds, [this] { engine::Destroy(processing); });
    }

    void HideProcessing() {
        patience.Stop();
        engine::Destroy(processing);
    }

    void ShowFailure(const LocText& title, const LocText& message) {
        HideProcessing();
        StandardUIController::ShowGenericPopup({.title = title, .messages = {{message}}, .okText = "txtContinue"});
    }

    void OnOrderWaiting() {
        HideProcessing();
        if (!thanking.IsRunning()) thanking = StartRoutine(ThankForEach());
    }

    engine::Routine ThankForEach() {
        while (Purchaser::Available() && !Purchaser::Instance()->WaitingOrders().empty()) {
            co_await engine::Until([] { return !PopupManager::blocker; }); // a chest may be opening
            const std::string orderId = Purchaser::Instance()->WaitingOrders().front().record.orderId;
            const engine::Ref<PurchaseSuccessOverlay> window =
                PurchaseSuccessOverlay::Show([orderId] { Purchaser::Instance()->FinishPurchase(orderId); });
            const auto isClosed = [window] { return !window; };
            co_await engine::Until(isClosed);
        }
    }

    engine::Ref<engine::SceneObject> processing;
    engine::RoutineHandle patience, thanking;
};

static const engine::Registered<PurchaseWindows> registeredPurchaseWindows;
