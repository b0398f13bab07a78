#include "engine/ui/widgets/Toggle.h"

#include "engine/ui/Image.h"
#include "engine/ui/widgets/ToggleGroup.h"

namespace engine {

static const Registered<Toggle> registeredToggle;
static const Registered<ToggleGroup> registeredGroup;

void Toggle::Describe(Fields& f) {
    Control::Describe(f);
    f("isOn", isOn)("onPicture", onPicture)("offPicture", offPicture)("shownWhenOn", shownWhenOn);
    f("shownWhenOff", shownWhenOff);
    f("group", group)("turnedOn", onTurnedOn)("turnedOff", onTurnedOff);
}

void Toggle::OnCreate() {
    Control::OnCreate();
    if (!group) group = object->GetComponentInParent<ToggleGroup>();
    ShowState();
}

void Toggle::OnFieldsChanged() {
    Control::OnFieldsChanged();
    if (shownState && *shownState != isOn) SetOnSilently(std::exchange(isOn, *shownState));
}

void Toggle::SetOnSilently(bool on) {
    if (isOn == on) return;
    isOn = on;
    ShowState();
    if (isOn && group) group->TurnOffOthers(*this, true);
}

void Toggle::SetOn(bool on) {
    if (isOn == on) return;
    isOn = on;
    ShowState();
    if (isOn && group) group->TurnOffOthers(*this, false);
    onChanged(on);
    if (on) onTurnedOn();
    else onTurnedOff();
}

void Toggle::Flip() {
    if (!IsInteractable()) return;
    if (isOn && group && !group->allowNone) return;
    SetOn(!isOn);
}

void Toggle::OnPointerClick(PointerEvent&) { Flip(); }
void Toggle::OnSubmit() { Flip(); }

void Toggle::ShowState() {
    shownState = isOn;
    if (Image* image = FaceImage(); image != nullptr && !onPicture.IsEmpty())
        image->SetPicture(isOn ? onPicture : offPicture);
    if (shownWhenOn) shownWhenOn->SetActive(isOn);
    if (shownWhenOff) shownWhenOff->SetActive(!isOn);
}

// ---------------------------------------------------------------- group

void ToggleGroup::Describe(Fields& f) {
    Component::Describe(f);
    f("allowNone", allowNone);
}

std::vector<Toggle*> ToggleGroup::Members() const {
    std::vector<Toggle*> members = object->GetComponentsInChildren<Toggle>(true);
    std::erase_if(members, [this](const Toggle* toggle) { return toggle->group && toggle->group != this; });
    return members;
}

Toggle* ToggleGroup::Chosen() const {
    for (Toggle* toggle : Members())
        if (toggle->IsOn()) return toggle;
    return nullptr;
}

void ToggleGroup::TurnOffOthers(const Toggle& chosen, bool silently) const {
    for (Toggle* toggle : Members()) {
        if (toggle == &chosen) continue;
        if (silently) toggle->SetOnSilently(false);
        else toggle->SetOn(false);
    }
}

} // namespace engine
