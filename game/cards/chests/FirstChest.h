#pragma once

#include <functional>

/// Lets the introduction, which is in a higher folder, change the player's first chest.
namespace FirstChest {

/// Returns whether the first chest is being opened. It then contains the lesson's card instead of the additional common
/// one.
inline std::function<bool()> isOpening;

} // namespace FirstChest
