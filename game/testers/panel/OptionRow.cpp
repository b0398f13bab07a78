/*
 * Connects one option or action of the testers' panel with the controls of its row. Add picks a
 * layout by the kind of line, and Bind subscribes to whichever controls that layout has. Changes
 * by the tester lead through Set to the option, and Refresh then reads the value back into the
 * controls. `wasTypedIn` and `wasSlid` mark a change that isn't finished, and while either is set,
 * Refresh leaves the value alone.
 */
#include "game/testers/panel/OptionRow.h"

#include "engine/core/Text.h"
#include "engine/scene/Layout.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/TextInput.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/testers/panel/TestersPanel.h"

#include <cmath>

namespace {

const engine::Registered<OptionRow> registeredOptionRow;

// The order of the tests matters. A read-only switch must not get a control, and a text with
// choices must get the choice row before the plain text row is considered. What is left is a
// number: limits of 0 and 110 give a slider, while one infinite limit gives a number field.
const char* RowLayoutOf(const testers::Option* option) {
    if (option == nullptr) return "testers/ActionRow";
    if (option->IsReadOnly()) return "testers/ReadOutRow";
    if (option->Holds<bool>()) return "testers/SwitchRow";
    if (option->IsChoice()) return "testers/ChoiceRow";
    if (option->Holds<std::string>()) return "testers/TextRow";
    return std::isfinite(option->details.min) && std::isfinite(option->details.max) ? "testers/SliderRow"
                                                                                    : "testers/NumberRow";
}

// Takes only numbers. For a bool or a text, std::get throws std::bad_variant_access.
double NumberIn(const testers::Value& value) {
    const auto* whole = std::get_if<std::int64_t>(&value);
    return whole != nullptr ? static_cast<double>(*whole) : std::get<double>(value);
}

} // namespace

void OptionRow::Add(const testers::Line& line, engine::SceneObject& parent) {
    // The cast gives nullptr for an action, which selects the action's layout.
    const char* layout = RowLayoutOf(dynamic_cast<const testers::Option*>(&line));
    engine::SceneObject& row = *engine::Instantiate(engine::Layout::Template(layout), &parent);
    row.name = line.name;
    row.GetComponent<OptionRow>()->Bind(line);
}

void OptionRow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("title", title)("value", value)("toggle", toggle)("field", field)("slider", slider)("button", button);
    f.Method("Step", this, &OptionRow::Step);
}

void OptionRow::Bind(const testers::Line& newLine) {
    // Only the address is kept, so the line must outlive the row.
    line = &newLine;
    option = dynamic_cast<const testers::Option*>(line);
    title->SetPlainText(line->Label());

    // The cast to Action isn't checked, so a layout may set `button` only if it serves actions. In
    // the same way, `field` and `slider` belong to options.
    if (button)
        button->onClick.Subscribe(
            this, [this] { TestersPanel::Instance()->Press(static_cast<const testers::Action&>(*line)); });
    if (toggle) toggle->onChanged.Subscribe(this, [this](bool on) { Set(on); });
    if (field) {
        using Kind = engine::TextInput::Kind;
        field->kind = option->Holds<std::int64_t>() ? Kind::Integer
                      : option->Holds<double>()     ? Kind::Decimal
                                                    : Kind::Any;
        // Refresh fills the field silently, so this flag marks input from the tester and not the
        // row's own updates.
        field->onChanged.Subscribe(this, [this](const std::string&) { wasTypedIn = true; });
        field->onEnded.Subscribe(this, &OptionRow::TakeTyped);
    }
    if (slider) {
        slider->SetRange(static_cast<float>(line->details.min), static_cast<float>(line->details.max));
        // Dragging only previews the rounded value in the label. The option isn't touched until
        // OnUpdate sees the release.
        slider->onChanged.Subscribe(this, [this](float) {
            wasSlid = true;
            value->SetPlainText(testers::ToText(SliderValue()));
        });
    }
    Refresh();
}

void OptionRow::Refresh() {
    auto& group = *GetComponent<engine::CanvasGroup>();
    const bool isAvailable = line->IsAvailable();
    group.alpha = isAvailable ? 1 : 0.4f;
    group.interactable = isAvailable;
    // Comes after the availability, so a row still dims or wakes up in the middle of an edit.
    // Beyond this line the tester's unfinished input would be overwritten.
    if (option == nullptr || wasTypedIn || wasSlid) return;

    const testers::Value now = option->Get();
    const std::string text = testers::ToText(now);
    if (toggle) toggle->SetOnSilently(std::get<bool>(now));
    if (field && field->Text() != text) field->SetTextSilently(text);
    if (slider) slider->SetValueSilently(static_cast<float>(NumberIn(now)));
    if (value) value->SetPlainText(text);
}

/// Sets the option when the slider is released. Setting it earlier could move the slider away from the finger.
void OptionRow::OnUpdate() {
    if (wasSlid && !slider->IsHeld()) Set(SliderValue());
}

// Rounds to a multiple of the step, counted from 0 and not from the minimum. With a step of 5, 42
// gives 40 and 43 gives 45.
double OptionRow::SliderValue() const { return std::round(slider->Value() / line->details.step) * line->details.step; }

// A number moves by `direction` steps, so 30 with a step of 5 and a direction of -1 gives 25. This
// code doesn't compare the result with the limits. It passes a double even if the option holds
// whole numbers.
void OptionRow::Step(int direction) {
    if (!option->IsChoice()) return Set(NumberIn(option->Get()) + direction * line->details.step);
    const std::vector<std::string> choices = option->Choices();
    if (choices.empty()) return;
    const auto count = std::ssize(choices);
    const auto now = std::ranges::find(choices, testers::ToText(option->Get())) - choices.begin();
    // Adding `count` keeps the left side from going negative for a direction of -1. With nine
    // choices, going back from 0 gives (0 - 1 + 9) % 9 = 8, and going on from 8 gives 0. A current
    // value that isn't among the choices leads to the first one.
    Set(choices[now < count ? (now + direction + count) % count : 0]);
}

void OptionRow::TakeTyped(const std::string& text) {
    // Leaving the field without typing changes nothing. The flag must be cleared here, or the
    // Refresh that follows would return early.
    if (!std::exchange(wasTypedIn, false)) return;
    // For a number, an empty text or a lone minus sign counts as no input, and the old value
    // returns. A text option accepts an empty text.
    const bool hasDigit = text.find_first_of("0123456789") != std::string::npos;
    if (hasDigit || option->Holds<std::string>()) Set(text);
    else Refresh();
}

void OptionRow::Set(const testers::Value& newValue) {
    // Cleared before Refresh, which would otherwise skip the value. Refresh then shows what the
    // option holds now, which needn't be what was passed in.
    wasSlid = false;
    option->Set(newValue);
    Refresh();
}
