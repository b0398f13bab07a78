/*
 * Answers a bot's questions about its side of the match. Towers, deck, hammers and prices are read
 * from the battle managers on each call, so answers follow the board as it changes. The goals and
 * the next boss's title are stored in the view and must be filled in by its owner. The tower
 * values build on these queries: strategy picks the formula, and count, level and upgrades feed
 * it.
 */
#include "game/opponents/planner/BotView.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/Neighbours.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

std::span<UnitTower* const> BotView::Towers() const { return TowerManager::GetActiveTowerList(isPlayer); }
std::span<const UnitTower* const> BotView::Deck() const { return TowerManager::GetDeck(isPlayer); }
int BotView::Hammers() const { return RscManager::GetRscAmount(isPlayer); }
int BotView::TowerPrice() const { return TowerManager::GetTowerPrice(isPlayer); }

float BotView::DistanceLeft(bool isPlayer) {
    const UnitCreep* first = ActiveUnits::GetFurthestCreep(isPlayer, false);
    // Without a creep the distance is the largest float, so checks for a creep near the end fail
    // without a special case.
    return first != nullptr ? first->GetDistToEnd() : std::numeric_limits<float>::max();
}

bool BotView::IsBossWave() {
    return SpawnManager::Available() && SpawnManager::Instance()->bosses.isPvpBossWaveInProgress;
}
bool BotView::BossOfRoundIsMage() {
    return SpawnManager::Available() && SpawnManager::Instance()->bosses.nextBossName.find("Mage") != std::string::npos;
}

// ---------------------------------------------------------------- the layout

int BotView::Goal(const UnitTower& tower) const {
    const auto found = layoutGoals.find(tower.prefabID);
    return found != layoutGoals.end() ? found->second : 0;
}

int BotView::Count(const UnitTower& tower) const { return TowerManager::CountTowers(isPlayer, tower.prefabID); }

int BotView::Upgrades(const UnitTower& tower) const {
    // The deck is checked first, so that -1 (not in the deck) stays distinct from level 0.
    return TowerManager::DeckHas(isPlayer, tower.PlayerInfoStaticId) ? TowerUpgrades::Level(isPlayer, tower.prefabID)
                                                                     : -1;
}

float BotView::GetAverageLayoutGoalCount() const {
    float sum = 0;
    for (const int goal : layoutGoals | std::views::values) sum += goal;
    return layoutGoals.empty() ? 0 : sum / layoutGoals.size();
}

bool BotView::IdealLayoutAchieved() const {
    int wanted = 0;
    for (const auto& [prefabID, goal] : layoutGoals) {
        // A goal of 0 is skipped, so leftover towers of that card don't spoil the layout. Goals of
        // 5, 5 and 4 add up to 14, which is below `fullBoard`, but meeting them puts 14 towers on
        // the board, and that is enough.
        if (goal != 0 && goal != TowerManager::CountTowers(isPlayer, prefabID)) return false;
        wanted += goal;
    }
    return wanted >= fullBoard || std::ssize(Towers()) >= fullBoard - 1;
}

// ---------------------------------------------------------------- values of towers

float BotView::EvaluateAdjacentTowers(const UnitTower& tower) const {
    float sum = 0;
    for (const UnitTower* other : Neighbours::GetAdjacentTowers(tower)) sum += EvaluateTower(*other);
    return sum;
}

float BotView::EvaluateTower(const UnitTower& tower) const {
    using enum MergeStrategy;
    // Levels count from 0, and the -1 for a card outside the deck is raised to 0. A tower of level
    // 2 with 3 upgrades is worth 3 * 4 = 12.
    const auto value = static_cast<float>((tower.level + 1) * (std::max(Upgrades(tower), 0) + 1));
    switch (GetMergeStrategy(&tower)) {
    case MaximizeDamage:
    case MaximizeSplashDamage:
    case MaximizeDamageChain:
    case MaximizeDamagePosition:
    case ComboMerge:
    case Molotov: return value;
    case OnlyWantOne: return Count(tower) == 1 ? 1 : 0;
    // Scales with the number of towers it supports: a value of 12 with three of them gives 7.2,
    // and with none 0.
    case MergeUnusedSupport: return value * 0.2f * Neighbours::GetSupportedTowers(tower).size();
    // Only the parity of the count matters here, not the tower's level or upgrades.
    case EvensMerge: return Count(tower) % 2 == 0 ? 2 : 0.5f;
    case OddsMerge: return Count(tower) % 2 == 1 ? 2 : 0.5f;
    default: return 0.2f;
    }
}

MergeStrategy BotView::GetMergeStrategy(const UnitTower* tower) {
    return tower != nullptr ? Strategies::Of(tower->PlayerInfoStaticId).merge : MergeStrategy::NeverMerge;
}

} // namespace TDCore
