#pragma once

#include <filesystem>
#include <string>

/// The tokens with which this device signs in without a password. Each is stored for the server that issued it, and
/// never sent to another.
namespace services::DeviceTokens {

enum class Kind { Login, Account, AnonymousAccount };

/// Returns an empty string if there is none.
std::string Get(Kind kind);
/// Stores a token, or removes it if `token` is empty. If storing fails, it is lost when the game closes.
void Set(Kind kind, const std::string& token);

/// Returns a folder that only its owner can access.
std::filesystem::path PrivateFolder();

} // namespace services::DeviceTokens
