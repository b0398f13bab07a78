#pragma once

#include "engine/core/Random.h"
#include "game/battle/fight/Stepped.h"

namespace TDCore {

/// Plays one side of a match in the place of a player's hands: a bot, a replay, a test. A match's description names
/// the class; it makes its moves through the rules that the hands use.
class SideDriver : public Stepped {
public:
    bool isPlayer = false; ///< Its side.

    /// Puts a driver of that class into the match. Throws when there is no such class.
    static SideDriver& Seat(std::string_view className, bool isPlayer, engine::SceneObject& match);

    SideDriver() : Stepped(StepOrder::Drivers) {}
    void OnStep() override;

protected:
    /// Once in every step, from when the boards are ready to the match's end, and not in a pause.
    virtual void Play() = 0;

    /// For its own whims. It follows from the match's seed, and nobody else draws from it.
    engine::Random chance;
};

} // namespace TDCore
