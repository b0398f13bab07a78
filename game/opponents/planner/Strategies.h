#pragma once

#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

enum class BuildStrategy {
    MaximizeDamage,
    MaximizeSplashDamage,
    MaximizeDamagePosition,
    MaximizeRsc,
    OnlyWantOne,
    BuildSupport,
    MaximizeDamageChain,
    BoardManagement,
    Always,
    Solar,
    Evens,
    Odds
};

/// The order matters: wildcards prefer towers whose strategy comes earlier.
enum class MergeStrategy {
    MergeImmediately,
    MaximizeDamage,
    MaximizeSplashDamage,
    MaximizeDamageChain,
    MaximizeDamagePosition,
    OnlyWantOne,
    RscGain,
    Swap,
    MergeUnusedSupport,
    NeverMerge,
    Wildcard,
    CloneMerge,
    HelperMerge,
    SolarMerge,
    ComboMerge,
    EvensMerge,
    OddsMerge,
    Molotov,
    Saver,
    Nuke,
    Ninja,
    Tide,
    Conjurer,
    Moonlight,
    LastResort,
    Jolt
};

enum class UpgradeStrategy { MaximizeSplashDamage, MaximizeDamage, LowDamage, UpgradeWhenOptimal, Ammo, NeverUpgrade };

/// How the planning bot plays a card: the table `bot` in the card's file in content/cards.
struct Strategies {
    BuildStrategy build{};
    MergeStrategy merge{};
    UpgradeStrategy upgrade{};

    static const Strategies& Of(int cardId);
    static std::vector<BuildStrategy> AllBuildStrategies();
    void Describe(engine::Fields& f);
};

} // namespace TDCore
