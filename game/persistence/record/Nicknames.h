#pragma once

#include <string>

/// Rules for players' names. They allow no characters that have a meaning for the database.
namespace Nicknames {

/// Returns "Guest" and three digits, which are always the same on one device. So players keep this name even if they
/// restart the game before anything is saved.
std::string GenerateGuestName();
/// Keeps printable ASCII characters without a meaning for the database. If nothing is left, returns a guest name.
std::string Sanitize(const std::string& name);

/// Whether the name in the record belongs to somebody else or was removed. The player is a guest until they choose
/// another one. The record keeps the name, because it may still be theirs on another server.
inline bool isNameLost = false;

} // namespace Nicknames
