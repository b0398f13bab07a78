#pragma once

#include <string>

/// Facts about this run that a player can hand to the support in one text.
namespace SessionInfo {

/// An empty key or value is ignored.
void Set(const std::string& key, const std::string& value);
std::string GetEncoded();

} // namespace SessionInfo
