#pragma once

#include <functional>

/// What the introduction, which stands higher, asks of the first chest.
namespace FirstChest {

/// It is being opened. Its card for the lesson takes the place of the extra common one.
inline std::function<bool()> isOpening;

} // namespace FirstChest
