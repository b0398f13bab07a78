/*
 * Makes one random move each time its timer runs out. Play rolls for an upgrade first, and without
 * one it buys a tower or, on a full board, leaves the move to MergeAnyPair.
 */
#include "game/opponents/RandomDriver.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/perks/TowerUpgrades.h"

using namespace TDCore;

static const engine::Registered<RandomDriver> registeredRandomDriver;

void RandomDriver::Play() {
    constexpr int firstTowers = 4;
    const bool hurries = isUneven && TowerManager::GetSide(isPlayer).spawnCounter < firstTowers;
    // With `secondsPerMove` at 3, an uneven driver waits `pace` × 1 second while hurrying, and
    // later 0.9 to 5.1 seconds.
    if (!timer.Passed(pace * (hurries ? std::min(secondsPerMove, 1.0f) : secondsPerMove))) return;
    // Drawn once per move, as a new draw at every check would favour short pauses.
    if (isUneven) pace = chance.Range(0.3f, 1.7f);
    const int slot = chance.Range(0, MatchSide::deckSize);
    if (chance.NextDouble() < upgradeChance && TowerUpgrades::CanBuy(isPlayer, slot))
        TowerUpgrades::Buy(isPlayer, slot);
    else if (TowerManager::IsBoardFull(isPlayer)) MergeAnyPair();
    else TowerManager::BuyTower(isPlayer);
}

void RandomDriver::MergeAnyPair() {
    const auto towers = TowerManager::GetActiveTowerList(isPlayer);
    UnitTower *dragged = nullptr, *target = nullptr;
    int pairs = 0;
    for (UnitTower* one : towers) {
        for (UnitTower* other : towers) {
            // The n-th pair replaces the chosen one with a chance of 1/n, which makes all pairs equally likely.
            if (one == other || !Merge::CanMergeTower(*one, *other) || chance.Range(0, ++pairs) != 0) continue;
            dragged = one;
            target = other;
        }
    }
    // A full board without a pair leaves `dragged` null, and the move is lost.
    if (dragged != nullptr) TowerManager::MergeTower(*dragged, *target);
}

void RandomDriver::Describe(engine::Fields& f) {
    SideDriver::Describe(f);
    f("secondsPerMove", secondsPerMove)("upgradeChance", upgradeChance)("isUneven", isUneven);
}
