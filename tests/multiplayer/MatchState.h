#pragma once

#include <string>

/// What both devices of a match must agree on.
namespace MatchState {

/// One line a thing, with the sides named as both devices know them: "host" and "guest".
std::string Describe();

} // namespace MatchState
