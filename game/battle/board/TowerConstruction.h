#pragma once

#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

class UnitTower;

/// The work on a tower: its building, an upgrade that is paid for instead of merged, its sale. While it runs the tower
/// doesn't fight.
class TowerConstruction {
public:
    explicit TowerConstruction(UnitTower& tower) : tower(tower) {}

    enum class State { Build, Sell, Upgrade };
    State constructState = State::Build;
    float constructDuration = 1;
    float constructRemained = 1; ///< Below 0: there is no work.

    bool IsRunning() const { return constructRemained > 0; }
    /// How much of the tower stands, 0 to 1.
    float GetConstructionStatus() const;
    void Build(bool isUpgrade);
    void Advance(float seconds);
    // Seconds that its card states for a level, with its side's perks. Building itself takes a moment.
    float GetBuildDuration(int level) const;
    float GetSellDuration(int level) const;

    bool disableSelling = false;
    std::vector<float> GetSellValue() const;
    /// Its side is paid when it is gone. A guest asks the master.
    void Sell();
    /// Begins a sale, or the next level, that has been decided and paid.
    void Follow(bool isSale);

    /// Templates that it can become once it has reached its highest level.
    std::vector<int> upgradeTowerList;
    bool unlockUpgradeViaPerk = false;
    int GetUpgradeOptionCount() const;
    /// None while the next upgrade is a level.
    const UnitTower* GetUpgradeTower(int option) const;
    bool ReadyForUpgrade(int option) const;
    std::vector<float> GetUpgradeCost(int option) const;
    /// False when there is none, or the side can't pay. A guest asks the master.
    bool Upgrade(int option);

    void Describe(engine::Fields& f);

private:
    bool CanLevelUp() const;
    void Begin(State state, float seconds);

    UnitTower& tower;
};

} // namespace TDCore
