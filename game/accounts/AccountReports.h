#pragma once

#include <string>

namespace Report {

void StorageFailEvent(const std::string& error, const std::string& message, const std::string& path,
                      const std::string& task);
void AuthFailEvent(const std::string& provider, const std::string& error, const std::string& message);
void DeleteEvent(const std::string& account);

/// The names that reports use for signing in through the device's game service and by e-mail.
inline constexpr const char *gameServiceProvider = "google_play", *emailProvider = "email";

} // namespace Report
