#pragma once

#include "engine/scene/BoundEvent.h"
#include "engine/ui/widgets/Control.h"

namespace engine {

class ToggleGroup;

/// On or off. In a group, one at a time is on.
class Toggle : public Control, public ClickHandler, public SubmitHandler {
public:
    bool IsOn() const { return isOn; }
    void SetOn(bool on);
    /// Shows another state without telling anybody.
    void SetOnSilently(bool on);

    Event<bool> onChanged;
    BoundEvent onTurnedOn, onTurnedOff; ///< The same for layouts: `on.turnedOn="Settings.SetMusic(true)"`.

    Picture onPicture, offPicture; ///< For the face.
    Ref<SceneObject> shownWhenOn, shownWhenOff;
    Ref<ToggleGroup> group; ///< The nearest above when the layout names none.

    void OnPointerClick(PointerEvent& event) override;
    void OnSubmit() override;
    void Describe(Fields& f) override;
    void OnCreate() override;
    void OnFieldsChanged() override;

private:
    friend class ToggleGroup;
    void Flip();
    void ShowState();
    bool isOn = false;
    std::optional<bool> shownState; // none before `OnCreate`
};

} // namespace engine
