#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

/// The desktop's notification service, `org.freedesktop.Notifications` on the session bus. Both functions block.
namespace services::DesktopNotices {

/// Returns the desktop's id of the notification, or 0 if it can't be shown.
std::uint32_t Show(const std::string& title, const std::string& body, const std::filesystem::path& iconFile);
void Close(std::uint32_t id);

} // namespace services::DesktopNotices
