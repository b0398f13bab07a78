#pragma once

#include "engine/scene/Component.h"
#include "game/core/testers/Option.h"

namespace engine {
class Button;
class Label;
class Slider;
class TextInput;
class Toggle;
} // namespace engine

/// One line of the testers' panel. Each kind has a layout of its own, with the controls that it needs.
class OptionRow : public engine::Component {
public:
    /// The object has the line's name.
    static void Add(const testers::Line& line, engine::SceneObject& parent);

    /// Shows the value as it is now, unless the tester is just changing it.
    void Refresh();
    /// One step up or down; for a choice, the next or the previous one.
    void Step(int direction);

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    void Bind(const testers::Line& newLine);
    void Set(const testers::Value& newValue);
    void TakeTyped(const std::string& text);
    double SliderValue() const;

    engine::Ref<engine::Label> title, value;
    engine::Ref<engine::Toggle> toggle;
    engine::Ref<engine::TextInput> field;
    engine::Ref<engine::Slider> slider;
    engine::Ref<engine::Button> button;

    const testers::Line* line = nullptr;
    const testers::Option* option = nullptr; ///< None in the row of an action.
    bool wasTypedIn = false, wasSlid = false;
};
