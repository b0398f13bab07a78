#pragma once

#include <string>

/// What a player may be called. A name from outside is text: nothing in it means anything to the game or its database.
namespace Nicknames {

/// "Guest" and three digits, always the same on one device: a new player is written only with the first change.
std::string GenerateGuestName();
/// Keeps printable ASCII without the signs that the database has a meaning for. When nothing is left, a guest name.
std::string Sanitize(const std::string& name);

/// Somebody else holds the name in the record, or it was removed: he is a guest until he has another. The record keeps
/// it, for on another server it may still be his.
inline bool isNameLost = false;

} // namespace Nicknames
