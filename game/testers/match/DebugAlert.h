#pragma once

#include <string>

/// Alerts that a studio's own build would send to its developers. Here, they do nothing.
namespace DebugAlert {

inline void ShowPopup(const std::string& /*title*/, const std::string& /*message*/) {}
inline void SlackAlert(const std::string& /*message*/, bool /*withStack*/, int /*stackLineLimit*/,
                       int /*stackSkipLines*/) {}

} // namespace DebugAlert
