#include "game/opponents/RandomDriver.h"

/// Plays like a new player: one move every three seconds. Used to try out the opponents of beginners.
class BeginnerDriver : public RandomDriver {
public:
    BeginnerDriver() {
        secondsPerMove = 3;
        upgradeChance = 0.3f;
    }
};

/// Builds and merges, but hardly notices that cards can be upgraded.
class ThriftyBeginnerDriver : public BeginnerDriver {
public:
    ThriftyBeginnerDriver() { upgradeChance = 0.1f; }
};

static const engine::Registered<BeginnerDriver> registeredBeginnerDriver;
static const engine::Registered<ThriftyBeginnerDriver> registeredThriftyBeginnerDriver;
