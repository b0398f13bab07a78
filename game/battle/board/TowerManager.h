#pragma once

#include "engine/scene/SceneObject.h"

#include <glm/vec3.hpp>
#include <span>
#include <vector>

namespace TDCore {

class Unit;
class UnitTower;

/// The towers of both boards, and what combat asks about them. Buying, merging and the boards' nodes come with the
/// board: until then nothing is upgraded, dragged or merged.
class TowerManager {
public:
    // A tower counts as long as it is enabled.
    static void AddTower(UnitTower& tower);
    static void RemoveTower(UnitTower& tower);
    static std::span<UnitTower* const> GetActiveTowerList();

    /// Ends a tower at once, without its farewell.
    static void RemoveTowerImmediate(UnitTower& tower);

    /// A side's towers near a place.
    static void GetTowersWithinRange(std::vector<Unit*>& found, const glm::vec3& pos, float range, bool isPlayer);
    /// How many of a side's towers have one of these effects.
    static int CountTowersWithEffect(bool isPlayer, std::span<const int> effectPrefabIDs);

    /// Merges of one kind in a row: what combo towers live from.
    static int GetComboTowerMergeCount(bool /*isPlayer*/) { return 1; }
    /// Upgrades that the side bought for a card in this match.
    static int GetUpgradeCount(bool /*isPlayer*/, int /*prefabID*/) { return 0; }
    static int GetTowerCardLevel(bool /*isPlayer*/, int /*cardID*/) { return 0; }

    static UnitTower* GetTowerOnNode(bool isPlayer, int node);
    /// Where a place of the board lies; the origin while nothing stands there.
    static glm::vec3 GetNodePosition(bool isPlayer, int node);

    static bool InDragNDropPhase() { return false; }
    static bool TowerIsDragNDrop(const Unit&) { return false; }
    static void SpawnNuke(UnitTower& /*target*/) {}
};

} // namespace TDCore
