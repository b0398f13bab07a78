#pragma once

#include <array>
#include <cstddef>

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

/// What several kinds of tower have in common.
enum class TowerTrait {
    Turret,       ///< Aims and shoots.
    Support,      ///< Gives effects to its neighbours.
    BasicSupport, ///< And does nothing else.
    Resource,
    Trap,
    PositionBased, ///< It matters where on the board it stands.
    DamageFocus,
    Basic,             ///< Its attack is a plain shot, if its level has no effects on hit.
    BasicOnHitEffects, ///< Or even then: those effects are not meant for creeps.
    AppliesNoEffects,  ///< Whom it hits gets none of them.
};

/// For each kind, one bit for each of its traits.
inline constexpr auto towerTraits = [] {
    using enum TowerType;
    std::array<unsigned, static_cast<std::size_t>(Starscale) + 1> table{};
    const auto flip = [&](TowerTrait trait, std::initializer_list<TowerType> kinds) {
        for (const TowerType kind : kinds) table[static_cast<std::size_t>(kind)] ^= 1u << static_cast<int>(trait);
    };
    table.fill(1u << static_cast<int>(TowerTrait::Turret)); // all but these:
    flip(TowerTrait::Turret, {AOE, Support, Resource, Mine, Growth, Block, Tide, Lunar});
    flip(TowerTrait::Support, {Support, Hybrid, Nuke, Lunar, Cultist});
    flip(TowerTrait::BasicSupport, {Support, Lunar});
    flip(TowerTrait::Resource, {Resource, Growth});
    flip(TowerTrait::Trap, {Trap, Nuke, Claymore});
    flip(TowerTrait::PositionBased, {Atomic, Gravity, Support, Hybrid, Nuke, Lunar, Cultist});
    flip(TowerTrait::DamageFocus,
         {Turret, Hybrid, Saiyan, Solar,   Hive,  Even,     Odd,     BossKiller, Combo, Yang,     Delayed,
          Death,  Trap,   Atomic, Gravity, Ninja, Claymore, Cultist, Berserker,  Loner, Starscale});
    flip(TowerTrait::Basic, {Turret, Hybrid, Saiyan, BossKiller, Combo, Atomic});
    flip(TowerTrait::BasicOnHitEffects, {Hybrid, Saiyan});
    flip(TowerTrait::AppliesNoEffects, {Hybrid});
    return table;
}();

constexpr bool Has(TowerType kind, TowerTrait trait) {
    const auto row = static_cast<std::size_t>(kind);
    return row < towerTraits.size() && (towerTraits[row] >> static_cast<int>(trait) & 1) != 0;
}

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
