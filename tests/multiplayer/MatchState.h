#pragma once

#include <string>

/// What both devices of a match must agree on.
namespace MatchState {

/// Describes the match. Sides are called "host" and "guest", so that both devices describe them alike.
std::string Describe();

} // namespace MatchState
