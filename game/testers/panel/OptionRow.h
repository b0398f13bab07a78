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

/// A row of the testers' panel. Each kind of option has its own layout, with the controls that it needs.
class OptionRow : public engine::Component {
public:
    /// Adds a row to `parent`, as an object with the line's name.
    static void Add(const testers::Line& line, engine::SceneObject& parent);

    /// Shows the current value, unless the tester is changing it.
    void Refresh();
    /// Changes the value by one step or, for a choice, to the next or previous one.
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
    const testers::Option* option = nullptr; ///< nullptr in the row of an action.
    bool wasTypedIn = false, wasSlid = false;
};
