#pragma once

#include <functional>

/// Lets the introduction change the contents of the player's first chest.
namespace FirstChest {

/// Set by the introduction. Returns whether the first chest is being opened. `extraCardChance` has no effect on its
/// common cards.
inline std::function<bool()> isOpening;

} // namespace FirstChest
