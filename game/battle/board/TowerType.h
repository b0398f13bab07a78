#pragma once

namespace TDCore {

/// What a tower is good at; decides the rules that it fights by.
enum class TowerType {
    Turret,
    AOE,
    Support,
    Resource,
    Mine,
    Growth,
    Hybrid,
    Energy,
    Saiyan,
    Solar,
    Hive,
    Even,
    Odd,
    Spy,
    BossKiller,
    Combo,
    Yang,
    Delayed,
    Block,
    Death,
    Trap,
    Atomic,
    Builder,
    Gravity,
    Nuke,
    Wolf,
    Ninja,
    Tide,
    Lunar,
    Claymore,
    RandomGrowth,
    Cultist,
    Berserker,
    Loner,
    Starscale,
    None = -1, ///< Not a tower.
};

enum class TowerElement { None, Electric, Fire, Ice, Poison, Water };

/// Which creeps a tower can reach.
enum class TargetGroup { All, Ground, Air };

/// What merging a tower does besides the usual.
enum class MergeEffect {
    Random,
    Duplicate,
    GainRsc,
    Supplement,
    Swap,
    Wildcard,
    Build,
    Nuke,
    Wolf,
    Summoner,
    Silence,
    Transform,
    Smelt,
    SpawnTrap,
    Math,
    Exhaust,
    Witch,
    Bubble,
    Jolt,
};

} // namespace TDCore
