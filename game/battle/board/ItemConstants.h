#pragma once

#include "game/battle/board/TowerType.h"

namespace engine {
class SceneObject;
}

/// Ids of database records that the rules refer to. Content must keep these ids.
namespace ItemConstants {

// Effects. Lists of seven contain one id for each level of a tower.
inline constexpr int INSTANT_DEATH_EFFECT_PREFAB_ID = 69;
inline constexpr int HORIZONTAL_YINYANG_EFFECT_ID = 104;
inline constexpr int VERTICAL_YINYANG_EFFECT_ID = 105;
inline constexpr int HARMONY_YINYANG_EFFECT_ID = 106;
inline constexpr int ALL_YINYANG_EFFECT_IDS[] = {HORIZONTAL_YINYANG_EFFECT_ID, VERTICAL_YINYANG_EFFECT_ID,
                                                 HARMONY_YINYANG_EFFECT_ID};
inline constexpr int MOTOR_TARGET_EFFECT_ID = 108;
inline constexpr int MOTOR_VIBE_EFFECT_ID = 109;
inline constexpr int MOTOR_CRIT_EFFECT_ID = 110;
inline constexpr int BERSERK_DMG_MULT = 113;
inline constexpr int BERSERK_AOE = 114;
inline constexpr int LONER_BUFF = 115;
inline constexpr int SWAMP_SPEED_EFFECTS[] = {117, 116, 118, 119, 120, 121, 122};
inline constexpr int SWAMP_SLOW_EFFECTS[] = {123, 124, 125, 126, 127, 128, 129};
inline constexpr int PORTAL_COOLDOWN_EFFECT_ID = 146;
inline constexpr int EXHAUST_COOP = 147;
inline constexpr int EXHAUST_PVP = 148;
inline constexpr int WITCH_COOP = 150;
inline constexpr int WITCH_PVP = 151;
inline constexpr int BUBBLE_EFFECT_ID = 152;
inline constexpr int TIME_COOP = 153;
inline constexpr int TIME_PVP = 154;
inline constexpr int SNOWBALL_EFFECT_ID = 155;
inline constexpr int BRUISER_DMG_MULT = 156;
inline constexpr int BRUISER_SPEED = 157;
inline constexpr int JOLT_EFFECT_IDS[] = {158, 159, 160, 161, 162, 163, 164};
inline constexpr int TESLA_VISUAL_ID = 165;

// Abilities.
inline constexpr int LEYLINE_NORMAL_ATTACK[] = {19};
inline constexpr int LEYLINE_POWER_ATTACK[] = {20};

// Cards.
inline constexpr int PEER_PRESSURE_STATIC_ID = 74;
inline constexpr int FLOWER_STATIC_ID = 82;
inline constexpr int LEYLINE_STATIC_ID = 85;
inline constexpr int COPYCAT_STATIC_ID = 95;

// Templates of towers and of creeps.
inline constexpr int RANDOM_SPROUT_PREFAB_ID = 6;
inline constexpr int CRACKED_SPROUT_PREFAB_ID = 79;
inline constexpr int CONJURER_CREEP_PVP_ID = 4;
inline constexpr int CONJURER_CREEP_COOP_ID = 2;

/// Returns the remains of a creep that a tower of this element has killed, or nullptr if the layout is missing.
const engine::SceneObject* GetCreepDeathEffect(TDCore::TowerElement element);

} // namespace ItemConstants
