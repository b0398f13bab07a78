#pragma once

#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/waves/UnitCreep.h"
#include "tests/support/GameDriver.h"

#include <functional>

/// Returns stats with these hit points and this shield, for units that will be hit.
TDCore::Stats HP(float hp, float sh = 0);

/// A running match that is still empty, and quick ways to add units to it.
class Battle {
public:
    Battle();

    TDCore::UnitTower& Tower(const TDCore::Stats& stats, const glm::vec3& position = {0, 0, 0}, bool isPlayer = true);
    TDCore::UnitCreep& Creep(const TDCore::Stats& stats, const glm::vec3& position = {1, 0, 0}, bool isPlayer = true);
    /// Adds a tower of this card, as the database defines it.
    TDCore::UnitTower& TowerOfCard(int cardId, int level, const glm::vec3& position);
    /// Creates the path that creeps follow on the player's side.
    TDCore::Path& PathThrough(const std::vector<glm::vec3>& places);

    /// Plays this many fixed steps, one per frame.
    void Steps(int count) { game.PlayFrames(count); }
    /// Returns a copy of combat's random source, to predict its next draws without consuming them.
    static engine::Random PeekCombatRandom();

    GameDriver game;

private:
    template <class T> T& Place(const char* name, const glm::vec3& position, const std::function<void(T&)>& configure);
};
