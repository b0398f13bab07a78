#pragma once

#include "engine/core/Ref.h"

#include <glm/vec3.hpp>
#include <vector>

namespace TDCore {

class SpawnManager;
class UnitCreep;

/// When a boss is due, creeps of most kinds drift back into the portal, and the boss gets their hit points.
class BossMerge {
public:
    explicit BossMerge(SpawnManager& manager) : manager(manager) {}

    static constexpr float seconds = 3; ///< From the start of the merge until the boss comes.

    /// Called on both devices by the master.
    void Begin();
    void Step();

    bool IsRunning() const { return running; }
    /// Returns a value from 0 to 1 while the merge is running.
    float Progress() const { return std::min(elapsed / seconds, 1.0f); }
    /// Returns the hit points that each of a side's bosses gets in addition to its own.
    float HPForBoss(bool isPlayer) const { return isPlayer ? merged[true] : forOpponentsBoss; }
    /// Returns the number at a side's portal. It rises to the boss's hit points plus those of the merged creeps.
    float ShownHP(bool isPlayer) const { return Progress() * (bossHP + merged[isPlayer]); }

private:
    struct Drifting {
        engine::Ref<UnitCreep> creep;
        int instanceID; ///< If it has changed, the creep died on the way and was reused.
        glm::vec3 from, to;
    };

    SpawnManager& manager;
    std::vector<Drifting> drifting;
    bool running = false;
    float elapsed = 0;
    float bossHP = 0;
    float merged[2] = {};
    /// The hit points for the other side's boss: those of the merged creeps, or in a replay the recorded number.
    float forOpponentsBoss = 0;
};

} // namespace TDCore
