#pragma once

#include "engine/core/Ref.h"

#include <glm/vec3.hpp>
#include <vector>

namespace TDCore {

class SpawnManager;
class UnitCreep;

/// When the boss is due, the creeps that are left drift back into the portal, and their hit points become his.
class BossMerge {
public:
    explicit BossMerge(SpawnManager& manager) : manager(manager) {}

    static constexpr float seconds = 3; ///< Then the boss comes.

    /// On both devices, at the master's message.
    void Begin();
    void Step();

    bool IsRunning() const { return running; }
    /// From 0 to 1 while it runs.
    float Progress() const { return std::min(elapsed / seconds, 1.0f); }
    /// What each boss of a side gets on top of his own hit points.
    float HPForBoss(bool isPlayer) const { return isPlayer ? merged[true] : forOpponentsBoss; }
    /// The count at a side's portal: it rises to what the boss will have.
    float ShownHP(bool isPlayer) const { return Progress() * (bossHP + merged[isPlayer]); }

private:
    struct Drifting {
        engine::Ref<UnitCreep> creep;
        int instanceID; ///< One that has died on the way may be back as another.
        glm::vec3 from, to;
    };

    SpawnManager& manager;
    std::vector<Drifting> drifting;
    bool running = false;
    float elapsed = 0;
    float bossHP = 0;
    float merged[2] = {};
    float forOpponentsBoss = 0; ///< In a replay, what the recorded player had left.
};

} // namespace TDCore
