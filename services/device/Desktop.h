#pragma once

#include "services/Service.h"

namespace services {

/// The user's desktop settings, read from the desktop's portal in the background.
class Desktop {
public:
    struct Look {
        bool isDark = false;
        float fontScale = 1;
        bool isFontBold = false;
    };

    /// Returns the settings as of the last answer. Before the first one, or without a portal, returns the defaults.
    static const Look& Known();
    /// Reads the settings, and calls back later.
    static void Ask(std::function<void()> done = {});
};

} // namespace services
