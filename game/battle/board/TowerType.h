#pragma once

#include <array>
#include <cstddef>

namespace TDCore {

/// The kind of a tower. It determines the rules by which the tower fights.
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

/// Properties that a kind of tower can have.
enum class TowerTrait {
    Turret,       ///< Aims and shoots.
    Support,      ///< Gives effects to its neighbours.
    BasicSupport, ///< Gives effects to its neighbours and does nothing else.
    Resource,
    Trap,
    PositionBased, ///< Depends on where on the board the tower stands.
    DamageFocus,
    Basic,             ///< Attacks with plain shots, unless its level has effects on hit.
    BasicOnHitEffects, ///< Attacks with plain shots even if it has effects on hit, which aren't meant for creeps.
    AppliesNoEffects,  ///< The units that it hits don't get its effects.
};

/// The traits of each kind, as one bit per trait.
inline constexpr auto towerTraits = [] {
    using enum TowerType;
    std::array<unsigned, static_cast<std::size_t>(Starscale) + 1> table{};
    const auto flip = [&](TowerTrait trait, std::initializer_list<TowerType> kinds) {
        for (const TowerType kind : kinds) table[static_cast<std::size_t>(kind)] ^= 1u << static_cast<int>(trait);
    };
    table.fill(1u << static_cast<int>(TowerTrait::Turret)); // every kind except those in the next line has this trait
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

/// Which creeps a tower can attack.
enum class TargetGroup { All, Ground, Air };

/// What happens when a tower merges, in addition to the regular result or instead of it.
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
