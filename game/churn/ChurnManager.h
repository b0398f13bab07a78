#pragma once

#include "game/economy/ChestOrigin.h"

#include <string>

/// Helps players who are about to leave. Nobody decides yet who that is, so nobody is helped.
namespace ChurnManager {
inline bool GrantUnownedCard(Chests::ChestOrigin /*origin*/, const std::string& /*rarity*/) { return false; }
} // namespace ChurnManager
