#pragma once

#include "engine/core/Event.h"

#include <string>

namespace LoadingProgress {

/// Raised with the progress of start-up, from 0 to 1, and a description of the current step, which may be empty.
inline engine::Event<float, const std::string&> OnChange;

} // namespace LoadingProgress
