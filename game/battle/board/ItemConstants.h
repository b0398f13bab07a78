#pragma once

/// Effects of the database that rules name.
namespace ItemConstants {

inline constexpr int INSTANT_DEATH_EFFECT_PREFAB_ID = 69;
inline constexpr int HORIZONTAL_YINYANG_EFFECT_ID = 104;
inline constexpr int VERTICAL_YINYANG_EFFECT_ID = 105;
inline constexpr int HARMONY_YINYANG_EFFECT_ID = 106;
inline constexpr int ALL_YINYANG_EFFECT_IDS[] = {HORIZONTAL_YINYANG_EFFECT_ID, VERTICAL_YINYANG_EFFECT_ID,
                                                 HARMONY_YINYANG_EFFECT_ID};
inline constexpr int PORTAL_COOLDOWN_EFFECT_ID = 146;
inline constexpr int SNOWBALL_EFFECT_ID = 155;

} // namespace ItemConstants
