#pragma once

#include <filesystem>
#include <string>

/// The tokens by which this device signs in without a password. Each is kept under the server that gave it, and is
/// shown to no other.
namespace services::DeviceTokens {

enum class Kind { Login, Account, AnonymousAccount };

/// Empty when there is none.
std::string Get(Kind kind);
/// An empty one forgets it. When the disk refuses, it holds for this run.
void Set(Kind kind, const std::string& token);

/// Only its owner can look into it.
std::filesystem::path PrivateFolder();

} // namespace services::DeviceTokens
