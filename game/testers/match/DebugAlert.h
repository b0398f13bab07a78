#pragma once

#include <string>

/// Where a studio's build would alert its developers. This one tells nobody.
namespace DebugAlert {

inline void ShowPopup(const std::string& /*title*/, const std::string& /*message*/) {}
inline void SlackAlert(const std::string& /*message*/, bool /*withStack*/, int /*stackLineLimit*/,
                       int /*stackSkipLines*/) {}

} // namespace DebugAlert
