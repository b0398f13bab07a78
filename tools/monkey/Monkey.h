#pragma once

#include "engine/core/Random.h"
#include "tests/support/GameDriver.h"

#include <deque>

/// Does to a running game whatever a player's hands and a desktop can, without any sense.
class Monkey {
public:
    Monkey(GameDriver& game, int seed) : game(game), chance(seed) {}

    /// One deed, and a short wait.
    void Act();
    /// Goes back, and taps where that doesn't help, until the home page is uncovered. False when it never is.
    bool FindHome();
    /// What it did last, the oldest first.
    std::string Trail() const;

private:
    void TapSomething();
    void Note(std::string deed);
    glm::vec2 Anywhere();
    bool IsInMatch() const;

    GameDriver& game;
    engine::Random chance;
    std::deque<std::string> trail;
};
