#include "game/shop/shelves/screens/ConfirmWindow.h"

#include "game/ui/framework/NbButton.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/PriceButton.h"

engine::SceneObject* ConfirmWindow::OpenAlone(const std::string& layout) {
    if (open) return nullptr;
    open = StandardUIController::Instance()->OpenWindow(layout);
    return open.Get();
}

void ConfirmWindow::OnCreate() {
    auto& buy = Parts(*object).Get<PriceButton>("Frame/Content/Buy");
    buy.onBuy.Subscribe(this, [this] { Answer(&ConfirmWindow::Purchase); });
    buy.onShort.Subscribe(this, [this] { Answer(&ConfirmWindow::OnShort); });
}

void ConfirmWindow::Show(const LocText& title, const LocText& text, const Price& price) const {
    const Parts parts(*object);
    parts.Text("Frame/Title", title);
    parts.Text("Frame/Content/Text", text);
    parts.Get<PriceButton>("Frame/Content/Buy").Show(price);
}

void ConfirmWindow::Answer(void (ConfirmWindow::*answer)()) {
    if (std::exchange(hasAnswered, true)) return;
    GetComponent<NbWindow>()->CloseWindow();
    (this->*answer)();
    // Disable the button, because a second tap could say that the player can't pay.
    Parts(*object).Get<NbButton>("Frame/Content/Buy").SetEnabled(false);
}
