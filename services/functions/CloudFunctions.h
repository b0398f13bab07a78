#pragma once

#include "services/cloud/CloudService.h"

namespace services {

/// The backend's small functions, which are called by path:
///
/// - "/api/nowtime" returns the Unix time in milliseconds, or fails after a second.
/// - "/api/alert", "/api/trackEvent" and "/api/battlePassCheck" store what is posted, for the operator.
/// - "/api/sendNotification" takes {"body", "title", "fcmToken"}. It is allowed once after each friend request or
///   message from the caller to that player, and the title must contain the caller's name.
class CloudFunctions : public CloudService {
public:
    static CloudFunctions& Instance();

    /// These call back with the text of the reply, or with a failure.
    void Get(const std::string& path, Callback<std::string> done);
    void Post(const std::string& path, const std::string& json, Callback<std::string> done);
};

} // namespace services
