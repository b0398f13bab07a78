#pragma once

#include "engine/core/Random.h"
#include "game/battle/fight/Stepped.h"

namespace TDCore {

/// Plays one side of a match in a person's place: a bot, a replay or a test.
class SideDriver : public Stepped {
public:
    bool isPlayer = false; ///< Whether it plays the player's side.

    /// Adds a driver of this class to the match. Throws if there is no such driver.
    static SideDriver& Seat(std::string_view className, bool isPlayer, engine::SceneObject& match);

    SideDriver() : Stepped(StepOrder::Drivers) {}
    void OnStep() override;

protected:
    /// Called in every step until the match ends, except while it is paused.
    virtual void Play() = 0;

    /// Random numbers for the driver's own decisions only, seeded from the match's seed.
    engine::Random chance;
};

} // namespace TDCore
