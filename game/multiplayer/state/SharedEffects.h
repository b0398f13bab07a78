#pragma once

class SharedState;
namespace TDCore {
class Unit;
}

/// The status effects on a shared unit, as values of its state. What towers get from their neighbours is not among
/// them: each device works that out from the board.
namespace SharedEffects {

/// What a tower has for good, and what bosses have put on it: the master's message alone, all the time.
void ObserveLasting(SharedState& state, TDCore::Unit& tower);
/// What runs out by itself, which both devices give and count down. It is told once, for a guest who has been away.
void ObserveFleeting(SharedState& state, TDCore::Unit& unit);

} // namespace SharedEffects
