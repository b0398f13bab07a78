/*
 * Gives account questions their common window handling, in which every way of closing leads to the
 * subclass's `Dismiss`. The window is set to close manually, `OnUpdate` polls for a close press,
 * and a subclass calls `Close` before it acts on an answer.
 */
#include "game/accounts/screens/AccountQuestion.h"

#include "game/accounts/cloud/StorageController.h"
#include "game/core/texts/AmountText.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/popups/PopupControl.h"

void AccountQuestion::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("Dismiss", this, &AccountQuestion::OnClosePressed);
}

void AccountQuestion::OnCreate() {
    NbWindow& window = *GetComponent<NbWindow>();
    window.popupControl->manualCloseOnly = true;
    window.OnFinishOpen.Subscribe(this, [&window] { window.OverrideCanNativeClose(false); });
}

void AccountQuestion::OnUpdate() {
    const NbWindow& window = *GetComponent<NbWindow>();
    if (window.FinishedOpen() && window.ClosePress()) Dismiss();
}

bool AccountQuestion::Close() {
    // The first call finds false and closes the window; later calls find true and change nothing.
    if (std::exchange(isClosing, true)) return false;
    GetComponent<NbWindow>()->CloseWindow();
    return true;
}

void AccountQuestion::ShowSides(const std::string& localName, const std::string& remoteName) const {
    const auto show = [this](const char* side, const std::string& name, int trophies) {
        const Parts card(Content()["Sides"], side);
        card.Get<LocalizedTMPro>("Name").SetPlainText(name);
        card.Text("Trophies/Count", LocText::Final(GroupedText(trophies)));
    };
    const auto& conflict = StorageController::Instance()->OpenConflict();
    show("Local", localName, UserData::Instance()->TotalTrophies());
    // Without a name the card shows a dash, and without an open conflict it shows 0 trophies.
    show("Remote", remoteName.empty() ? "-" : remoteName, conflict ? conflict->copy.trophies : 0);
}
