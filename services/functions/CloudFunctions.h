#pragma once

#include "services/cloud/CloudService.h"

namespace services {

/// The backend's own small services, reached by a path:
///
/// - "/api/nowtime" answers Unix milliseconds, or fails after a second.
/// - "/api/alert", "/api/trackEvent" and "/api/battlePassCheck" keep what is posted, for the operator.
/// - "/api/sendNotification" takes {"body", "title", "fcmToken"}. It is allowed once after each friend request or
///   message of the caller to that player, and the title must hold the caller's name.
class CloudFunctions : public CloudService {
public:
    static CloudFunctions& Instance();

    /// Answers the reply's text. Anything but success is a failure.
    void Get(const std::string& path, Callback<std::string> done);
    void Post(const std::string& path, const std::string& json, Callback<std::string> done);
};

} // namespace services
