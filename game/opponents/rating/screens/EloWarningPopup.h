#pragma once

#include <functional>

namespace DynamicDifficulty::EloWarningPopup {

/// Shows how many rating points a loss would cost, with a button to continue.
void Open(std::function<void()> onContinue);

} // namespace DynamicDifficulty::EloWarningPopup
