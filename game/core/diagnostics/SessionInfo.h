#pragma once

#include <string>

/// Facts about this run, which the player can send to support as a single text.
namespace SessionInfo {

/// Does nothing if the key or the value is empty.
void Set(const std::string& key, const std::string& value);
std::string GetEncoded();

} // namespace SessionInfo
