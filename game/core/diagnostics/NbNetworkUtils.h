#pragma once

#include <functional>
#include <string>

/// Sends messages to the backend's functions.
namespace NbNetworkUtils {

/// Sends an alert to the server's operator.
void YeetMessageToAlertsChannel(const std::string& message);
/// Reports the last crash as an alert, once. If the backend can't be reached, the next start tries again.
void PostLastCrash();
void YeetEventToMonitoringDb(const std::string& eventName);
/// Sends any JSON to the backend function at this path.
void SendPost(const std::string& path, const std::string& json, std::function<void(bool succeeded)> completed = {});

} // namespace NbNetworkUtils
