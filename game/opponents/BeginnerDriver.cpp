#include "game/opponents/RandomDriver.h"

/// Somebody in his first matches: he does one thing every three seconds. What beginners meet is measured against him.
class BeginnerDriver : public RandomDriver {
public:
    BeginnerDriver() {
        secondsPerMove = 3;
        upgradeChance = 0.3f;
    }
};

/// He builds and merges, and hardly notices that his cards can be upgraded.
class ThriftyBeginnerDriver : public BeginnerDriver {
public:
    ThriftyBeginnerDriver() { upgradeChance = 0.1f; }
};

static const engine::Registered<BeginnerDriver> registeredBeginnerDriver;
static const engine::Registered<ThriftyBeginnerDriver> registeredThriftyBeginnerDriver;
