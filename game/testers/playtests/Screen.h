#pragma once

#include <string_view>

class NbButton;

namespace engine {
class Control;
class Label;
} // namespace engine

/// What a play test can read and touch on the screen.
namespace NbPlayTests {

/// Returns the first label on the screen whose text contains `text`, ignoring case, or nullptr.
engine::Label* FindText(std::string_view text);
/// Returns a button with this text, preferably one that can be touched, or nullptr.
NbButton* FindButtonWithText(std::string_view text);
/// Returns whether a touch on the control's middle would reach it.
bool CanBeTouched(const engine::Control& control);

} // namespace NbPlayTests
