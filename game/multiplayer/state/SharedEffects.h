#pragma once

class SharedState;
namespace TDCore {
class Unit;
}

/// Shares the status effects of a unit as part of its state. Buffs that `TowerBuffs` maintains aren't included, because
/// each device calculates them from the board.
namespace SharedEffects {

/// Shares a tower's permanent effects, and those that creeps have put on it. They always follow the master's messages.
void ObserveLasting(SharedState& state, TDCore::Unit& tower);
/// Shares effects that run out by themselves. Both devices apply and count them down on their own, so they are only
/// sent in the first round.
void ObserveFleeting(SharedState& state, TDCore::Unit& unit);

} // namespace SharedEffects
