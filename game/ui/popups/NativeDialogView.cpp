#include "game/ui/popups/NativeDialogView.h"

#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "game/ui/popups/NativeDialog.h"

static const engine::Registered<NativeDialogView> registeredNativeDialogView;

void NativeDialogView::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("box", box)("yes", yes)("no", no)("title", title)("message", message);
    f.Method("PressYes", this, &NativeDialogView::PressYes).Method("PressNo", this, &NativeDialogView::PressNo);
}

void NativeDialogView::PressYes() { NativeDialog::PressYes(); }
void NativeDialogView::PressNo() { NativeDialog::PressNo(); }

void NativeDialogView::OnUpdate() {
    const NativeDialog* dialog = NativeDialog::Current();
    if (dialog != nullptr && engine::Input::TakeBack()) {
        NativeDialog::Cancel();
        dialog = NativeDialog::Current();
    }
    box->SetActive(dialog != nullptr);
    if (dialog == nullptr || dialog->number == shown) return;
    shown = dialog->number;
    title->SetText(dialog->title);
    message->SetText(dialog->message);
    yes->GetComponentInChildren<engine::Label>(true)->SetText(dialog->yes);
    no->GetComponentInChildren<engine::Label>(true)->SetText(dialog->no);
    no->SetActive(!dialog->no.empty());
}
