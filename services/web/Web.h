#pragma once

#include "services/Service.h"

namespace services {

/// Downloads short texts from the web.
class Web {
public:
    /// Gets the body of the response, in a later frame. Uses https for addresses without a scheme. Fails if the address
    /// is empty or the status isn't 2xx.
    static void Get(const std::string& address, int limitSeconds, Callback<std::string> done);
};

} // namespace services
