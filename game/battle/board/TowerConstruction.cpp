/*
 * Runs a tower's work as a countdown: `Begin` sets the state and the time, `Advance` counts down
 * and applies the result once. The master decides and pays, tells the other device through
 * `BoardRequests`, and starts the work itself, while a guest only sends a request. An upgrade
 * either raises the level of the same tower or, at the highest level, replaces the tower with one
 * of the templates in `upgradeTowerList`.
 */
#include "game/battle/board/TowerConstruction.h"

#include "game/battle/board/BoardRequests.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/multiplayer/RemoteCalls.h"

#include <algorithm>

namespace TDCore {

float TowerConstruction::GetConstructionStatus() const {
    // Guards the division, as upgrades and builds have a duration of 0. With 1 of 4 seconds left,
    // a build shows 0.75 and a sale 0.25. Finished work shows 1 and 0.
    const float left = IsRunning() && constructDuration > 0 ? constructRemained / constructDuration : 0;
    return constructState == State::Sell ? left : 1 - left;
}

// Replaces any work in progress. With 0 seconds, the work isn't running by `IsRunning`, but it
// still counts as pending until the next `Advance`.
void TowerConstruction::Begin(State state, float seconds) {
    constructState = state;
    constructDuration = constructRemained = seconds;
    (state == State::Sell ? tower.effectSold : tower.effectBuilding).Spawn(tower.GetPos());
    tower.animations.Play(state == State::Sell ? UnitAnimation::Deconstruct : UnitAnimation::Construct);
    onTowerConstructingE(tower);
}

void TowerConstruction::Build(bool isUpgrade) {
    if (!isUpgrade && tower.IsPlayer) AudioBridge::OnTowerBuilt();
    tower.experienceLevel = UnitLevel::towerLevel;
    Begin(isUpgrade ? State::Upgrade : State::Build, 0);
}

void TowerConstruction::Advance(float seconds) {
    if (constructRemained < 0) return;
    constructRemained -= seconds;
    if (constructRemained > 0) return;
    // Marks the work as finished before its result is applied, so later calls return at the top.
    constructRemained = -1;

    (constructState == State::Sell ? tower.effectSold : tower.effectBuilt).Spawn(tower.GetPos());
    if (constructState == State::Sell) {
        RscManager::GainRsc(GetSellValue(), RscManager::GainType::Generic, tower.IsPlayer);
        tower.Destroyed(false);
    } else if (constructState == State::Upgrade) {
        // Read before the level rises. The tower gains the difference between the two levels and
        // keeps its damage: at 40 of 100, a level with 150 gives 90. A level with less health
        // takes nothing away.
        const float hpBefore = tower.Level().hp;
        ++tower.level;
        tower.UpdateStatsCache();
        tower.hp += std::max(tower.Level().hp - hpBefore, 0.0f);
    }
}

float TowerConstruction::GetBuildDuration(int level) const {
    // `at` throws if the card has no such level.
    return PerkManager::OfTower(tower.prefabID, tower.IsPlayer)
        .Apply(&Stats::buildDuration, tower.statsList.at(level).buildDuration);
}

float TowerConstruction::GetSellDuration(int level) const {
    return PerkManager::OfTower(tower.prefabID, tower.IsPlayer)
        .Apply(&Stats::sellDuration, tower.statsList.at(level).sellDuration);
}

// ---------------------------------------------------------------- selling

std::vector<float> TowerConstruction::GetSellValue() const {
    // A copy, so the multiplier doesn't alter the card's stats.
    std::vector<float> value = tower.Level().sellValue;
    RscManager::MatchRscList(value, 0);
    for (float& amount : value) amount *= RscManager::GetSellMultiplier();
    return value;
}

void TowerConstruction::Sell() {
    // A second request during a sale would restart the countdown.
    if (disableSelling || constructState == State::Sell) return;
    if (!RemoteCalls::IsMaster()) return BoardRequests::AskToSell(tower);
    BoardRequests::SendWork(tower, true);
    Follow(true);
}

void TowerConstruction::Follow(bool isSale) {
    tower.Init();
    // Replaces an upgrade in progress, whose level is then not gained.
    if (isSale) return Begin(State::Sell, tower.Level().sellDuration);
    // A guest may be one step behind: finish its previous upgrade first.
    if (constructState == State::Upgrade) Advance(constructRemained);
    if (CanLevelUp()) Build(true);
}

// ---------------------------------------------------------------- upgrading

bool TowerConstruction::CanLevelUp() const { return tower.level < tower.HighestLevel(); }

// While the level can still rise there is one option, the next level. After that, each listed
// template is an option.
int TowerConstruction::GetUpgradeOptionCount() const {
    return CanLevelUp() ? 1 : static_cast<int>(upgradeTowerList.size());
}

const UnitTower* TowerConstruction::GetUpgradeTower(int option) const {
    const bool exists = !CanLevelUp() && option >= 0 && option < GetUpgradeOptionCount();
    return exists ? Tower_DB::GetPrefab(upgradeTowerList[option]) : nullptr;
}

bool TowerConstruction::ReadyForUpgrade(int option) const {
    // The lock applies to new templates, not to further levels. The perk list is searched for the
    // option's index, not for a template id.
    if (!unlockUpgradeViaPerk || CanLevelUp()) return true;
    return std::ranges::count(PerkManager::GetTowerUpgradeUnlockedList(tower.prefabID, GetUpgradeOptionCount()),
                              option) > 0;
}

// The option doesn't matter while the level can rise. An option that doesn't exist gives an empty
// cost.
std::vector<float> TowerConstruction::GetUpgradeCost(int option) const {
    if (CanLevelUp())
        return PerkManager::OfTower(tower.prefabID, tower.IsPlayer).CostOf(tower.statsList.at(tower.level + 1).cost);
    const UnitTower* next = GetUpgradeTower(option);
    return next != nullptr ? next->GetCost(tower.IsPlayer) : std::vector<float>();
}

bool TowerConstruction::Upgrade(int option) {
    // Compares with 0 instead of calling `IsRunning`, because an upgrade that has just begun has
    // exactly 0 seconds left.
    if (constructRemained >= 0 || !ReadyForUpgrade(option)) return false;
    if (!RemoteCalls::IsMaster()) {
        // The option count is tested too, because the cost of a missing option is an empty list.
        // Nothing is spent here.
        const bool canPay =
            GetUpgradeOptionCount() > 0 && RscManager::HasSufficientRsc(GetUpgradeCost(option), tower.IsPlayer);
        if (canPay) BoardRequests::AskToUpgrade(tower, option);
        return canPay;
    }
    if (CanLevelUp()) {
        // Payment comes first, since `Follow` on the other device expects a paid upgrade.
        if (!RscManager::SpendRsc(GetUpgradeCost(option), tower.IsPlayer)) return false;
        BoardRequests::SendWork(tower, false);
        Build(true);
        return true;
    }
    TowerContract contract = TowerContract::FromTower(tower);
    contract.prefab = GetUpgradeTower(option);
    contract.level = 0;
    contract.useRsc = true;
    contract.playStandardMergeEffect = false;
    // The new tower is built before the old one is removed, so a missing template or too few
    // resources leave the old one standing. The contract names it as `oldTower`, which lets the
    // new one take its node.
    if (TowerManager::BuildTower(std::move(contract)) == nullptr) return false;
    TowerManager::RemoveTowerImmediate(tower);
    return true;
}

void TowerConstruction::Describe(engine::Fields& f) {
    f("disableSelling", disableSelling);
    f("upgradeTowerList", upgradeTowerList)("unlockUpgradeViaPerk", unlockUpgradeViaPerk);
}

} // namespace TDCore
