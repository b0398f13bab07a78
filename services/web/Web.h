#pragma once

#include "services/Service.h"

namespace services {

/// Short texts from the web.
class Web {
public:
    /// Answers the body, in a later frame. An address without a scheme is asked over https. Any status but 2xx is a
    /// failure, and so is an empty address.
    static void Get(const std::string& address, int limitSeconds, Callback<std::string> done);
};

} // namespace services
