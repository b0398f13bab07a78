#pragma once

#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/waves/UnitCreep.h"
#include "tests/support/GameDriver.h"

#include <functional>

/// A level with these hit points and this shield, for who is to be hit.
TDCore::Stats HP(float hp, float sh = 0);

/// A running match with nothing in it yet, and quick ways to put units there.
class Battle {
public:
    Battle();

    TDCore::UnitTower& Tower(const TDCore::Stats& stats, const glm::vec3& position = {0, 0, 0}, bool isPlayer = true);
    TDCore::UnitCreep& Creep(const TDCore::Stats& stats, const glm::vec3& position = {1, 0, 0}, bool isPlayer = true);
    /// A tower as the database has it.
    TDCore::UnitTower& TowerOfCard(int cardId, int level, const glm::vec3& position);
    /// The way of the creeps on the player's side.
    TDCore::Path& PathThrough(const std::vector<glm::vec3>& places);

    /// Fixed steps, each with one frame.
    void Steps(int count) { game.PlayFrames(count); }
    /// What combat will draw, from its next draw on.
    static engine::Random PeekCombatRandom();

    GameDriver game;

private:
    template <class T> T& Place(const char* name, const glm::vec3& position, const std::function<void(T&)>& configure);
};
