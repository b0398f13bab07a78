#pragma once

#include "services/Service.h"

namespace services {

/// The backend's own small services, reached by a path such as "/api/alert".
class CloudFunctions : public Service {
public:
    static CloudFunctions& Instance();

    /// Answers the reply's text. Anything but success is a failure.
    virtual void Get(const std::string& path, Callback<std::string> done) = 0;
    virtual void Post(const std::string& path, const std::string& json, Callback<std::string> done) = 0;
};

} // namespace services
