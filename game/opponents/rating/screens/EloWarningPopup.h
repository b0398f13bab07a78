#pragma once

#include <functional>

namespace DynamicDifficulty::EloWarningPopup {

/// Says how many rating points a loss would cost, with a button to go on.
void Open(std::function<void()> onContinue);

} // namespace DynamicDifficulty::EloWarningPopup
