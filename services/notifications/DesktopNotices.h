#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

/// The desktop's notification service, `org.freedesktop.Notifications` on the session's bus. Both calls wait for it.
namespace services::DesktopNotices {

/// Answers the desktop's id of the notification; 0 when nobody shows it.
std::uint32_t Show(const std::string& title, const std::string& body, const std::filesystem::path& iconFile);
void Close(std::uint32_t id);

} // namespace services::DesktopNotices
