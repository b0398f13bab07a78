#pragma once

#include <string>

/// Facts for the support team, as a single text.
namespace SessionInfo {

/// Does nothing if the key or the value is empty.
void Set(const std::string& key, const std::string& value);
std::string GetEncoded();

} // namespace SessionInfo
