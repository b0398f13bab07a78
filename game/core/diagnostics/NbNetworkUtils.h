#pragma once

#include <string>

/// Short messages to the backend's own functions. Nobody waits for them; a failure is a line in the log.
namespace NbNetworkUtils {

/// For failures that need a person's attention.
void YeetMessageToAlertsChannel(const std::string& message);
void YeetEventToMonitoringDb(const std::string& eventName);

} // namespace NbNetworkUtils
