#pragma once

#include "services/Service.h"

namespace services {

/// How the user has set up his desktop, from the settings of its portal. Nobody waits for the portal.
class Desktop {
public:
    struct Look {
        bool isDark = false;
        float fontScale = 1;
        bool isFontBold = false;
    };

    /// As of the last answer; before one, and without a portal, light and 1.
    static const Look& Known();
    /// Asks anew, and calls back in a later frame.
    static void Ask(std::function<void()> done = {});
};

} // namespace services
