#pragma once

#include <string_view>

class NbButton;

namespace engine {
class Control;
class Label;
} // namespace engine

/// What a test reads on the screen, and what it can touch there.
namespace NbPlayTests {

/// The first label on the screen whose text contains this one, whatever its case. None when there is none.
engine::Label* FindText(std::string_view text);
/// The button that this text stands on, rather one that can be touched. None when there is none.
NbButton* FindButtonWithText(std::string_view text);
/// Whether a finger on its middle would reach it.
bool CanBeTouched(const engine::Control& control);

} // namespace NbPlayTests
