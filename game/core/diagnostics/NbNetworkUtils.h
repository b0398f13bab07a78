#pragma once

#include <functional>
#include <string>

/// Short messages to the backend's own functions. Nobody waits for them; a failure is a line in the log.
namespace NbNetworkUtils {

/// For failures that need a person's attention.
void YeetMessageToAlertsChannel(const std::string& message);
/// An alert too, with this start or the first one that reaches the backend.
void PostLastCrash();
void YeetEventToMonitoringDb(const std::string& eventName);
/// Any JSON, to the function at this path.
void SendPost(const std::string& path, const std::string& json, std::function<void(bool succeeded)> completed = {});

} // namespace NbNetworkUtils
