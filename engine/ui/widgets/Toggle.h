#pragma once

#include "engine/scene/BoundEvent.h"
#include "engine/ui/widgets/Control.h"

namespace engine {

class ToggleGroup;

/// A switch that is on or off. In a group, only one toggle is on at a time.
class Toggle : public Control, public ClickHandler, public SubmitHandler {
public:
    bool IsOn() const { return isOn; }
    void SetOn(bool on);
    /// Changes the state without raising any event.
    void SetOnSilently(bool on);

    Event<bool> onChanged;
    /// Raised after `onChanged`, when the toggle has been turned on or off. For layouts:
    /// `on.turnedOn="#Gap.SwitchPreferredSize(true)"`.
    BoundEvent onTurnedOn, onTurnedOff;

    Picture onPicture, offPicture; ///< Pictures of the face.
    Ref<SceneObject> shownWhenOn, shownWhenOff;
    Ref<ToggleGroup> group; ///< If unset, the nearest group above this toggle.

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
    std::optional<bool> shownState; // unset until a state is first shown
};

} // namespace engine
