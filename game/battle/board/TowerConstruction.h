#pragma once

#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

class UnitTower;

/// The work on a tower: building it, upgrading it for a price instead of by a merge, or selling it. The tower doesn't
/// fight while the work is in progress.
class TowerConstruction {
public:
    explicit TowerConstruction(UnitTower& tower) : tower(tower) {}

    enum class State { Build, Sell, Upgrade };
    State constructState = State::Build;
    float constructDuration = 1;
    float constructRemained = 1; ///< Seconds left. Below 0 if no work is in progress.

    bool IsRunning() const { return constructRemained > 0; }
    /// Returns the progress of the work: it rises from 0 to 1, but during a sale it falls from 1 to 0.
    float GetConstructionStatus() const;
    void Build(bool isUpgrade);
    void Advance(float seconds);
    // These return the seconds that the card specifies for a level, changed by the side's perks. No match uses them:
    // `Build` finishes within a step, and `Sell` ignores the perks.
    float GetBuildDuration(int level) const;
    float GetSellDuration(int level) const;

    bool disableSelling = false;
    std::vector<float> GetSellValue() const;
    /// Starts selling the tower. Its side is paid when the work is finished. A guest asks the master instead.
    void Sell();
    /// Starts a sale, or an upgrade to the next level that has already been paid for.
    void Follow(bool isSale);

    /// Ids of the templates that the tower can become once it has reached its highest level.
    std::vector<int> upgradeTowerList;
    bool unlockUpgradeViaPerk = false;
    int GetUpgradeOptionCount() const;
    /// Returns nullptr if the next upgrade only raises the tower's level, or if there is no such option.
    const UnitTower* GetUpgradeTower(int option) const;
    bool ReadyForUpgrade(int option) const;
    std::vector<float> GetUpgradeCost(int option) const;
    /// Returns false if no upgrade is available now or the side can't pay. A guest asks the master instead.
    bool Upgrade(int option);

    void Describe(engine::Fields& f);

private:
    bool CanLevelUp() const;
    void Begin(State state, float seconds);

    UnitTower& tower;
};

} // namespace TDCore
