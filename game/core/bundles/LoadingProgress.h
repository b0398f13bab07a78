#pragma once

#include "engine/core/Event.h"

#include <string>

namespace LoadingProgress {

/// How far the start has come, from 0 to 1, and what it is doing; empty when that is nothing worth telling.
inline engine::Event<float, const std::string&> OnChange;

} // namespace LoadingProgress
