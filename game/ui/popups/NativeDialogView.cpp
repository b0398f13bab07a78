#include "game/ui/popups/NativeDialogView.h"

#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "game/battle/match/GameControl.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/popups/NativeDialog.h"

static const engine::Registered<NativeDialogView> registeredNativeDialogView;

void NativeDialogView::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("box", box)("yes", yes)("neutral", neutral)("no", no)("title", title)("message", message)("wheels", wheels);
    f.Method("PressYes", this, &NativeDialogView::PressYes).Method("PressNo", this, &NativeDialogView::PressNo);
    f.Method("PressNeutral", this, &NativeDialogView::PressNeutral);
    f.Method("TurnUp", this, &NativeDialogView::TurnUp).Method("TurnDown", this, &NativeDialogView::TurnDown);
}

void NativeDialogView::PressYes() { NativeDialog::PressYes(); }
void NativeDialogView::PressNeutral() { NativeDialog::PressNeutral(); }
void NativeDialogView::PressNo() { NativeDialog::PressNo(); }
void NativeDialogView::TurnUp(int wheel) { NativeDialog::Turn(wheel, 1); }
void NativeDialogView::TurnDown(int wheel) { NativeDialog::Turn(wheel, -1); }

void NativeDialogView::OnUpdate() {
    const NativeDialog* dialog = NativeDialog::Current();
    if (dialog != nullptr && engine::Input::ConsumeBackPress()) {
        NativeDialog::Cancel();
        dialog = NativeDialog::Current();
    }
    box->SetActive(dialog != nullptr);
    if (dialog == nullptr) return;

    // In a match, the buttons must take no taps that are meant for towers.
    const bool isInMatch = TDCore::GameControl::Available();
    engine::RectTransform& frame = engine::RectTransform::Of(*box->Find("Frame"));
    frame.SetPivot({0.5f, isInMatch ? 0 : 0.5f});
    frame.SetAnchoredPosition({0, isInMatch ? -60 : 0});

    if (dialog->number == shown && dialog->picked == shownPick) return;
    shown = dialog->number;
    shownPick = dialog->picked;

    const auto show = [](engine::SceneObject& part, const std::string& text) {
        part.GetComponentInChildren<engine::Label>(true)->SetText(text);
        part.SetActive(!text.empty());
    };
    show(*title->object, dialog->title);
    show(*message->object, dialog->message);
    show(*yes, dialog->yes);
    yes->GetComponent<NbButton>()->waitsForPause = dialog->costs;
    show(*neutral, dialog->neutral);
    show(*no, dialog->no);
    wheels->SetActive(dialog->kind != NativeDialog::Kind::Message);
    if (wheels->IsActiveSelf()) ShowWheels(*dialog);
}

void NativeDialogView::ShowWheels(const NativeDialog& picker) {
    const engine::DateTime at = picker.picked;
    const std::vector<int> values = picker.kind == NativeDialog::Kind::DatePicker
                                        ? std::vector{at.Year(), at.Month(), at.Day()}
                                        : std::vector{at.Hour(), at.Minute()};
    for (std::size_t i = 0; engine::SceneObject * wheel : wheels->Children()) {
        wheel->SetActive(i < values.size());
        if (i < values.size())
            wheel->GetComponentInChildren<engine::Label>(true)->SetText(fmt::format("{:02}", values[i]));
        ++i;
    }
}
