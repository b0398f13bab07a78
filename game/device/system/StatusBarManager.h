#pragma once

/// The bar at the top of a phone's screen. A desktop has none.
namespace StatusBarManager {

inline void Show(bool /*isShow*/) {}
inline void BarStyle(int /*style*/) {}
inline void BarAnim(int /*anim*/) {}

} // namespace StatusBarManager
