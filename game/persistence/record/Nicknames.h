#pragma once

#include <string>

/// Rules for players' names. A name from outside is only text, without a meaning for the game or its database.
namespace Nicknames {

/// Returns "Guest" and three digits. The digits are always the same on one device, because a new player is only saved
/// after the first change.
std::string GenerateGuestName();
/// Keeps printable ASCII characters without a meaning for the database. If nothing is left, returns a guest name.
std::string Sanitize(const std::string& name);

/// Whether the name in the record belongs to somebody else or was removed. The player is a guest until they choose
/// another one. The record keeps the name, because it may still be theirs on another server.
inline bool isNameLost = false;

} // namespace Nicknames
