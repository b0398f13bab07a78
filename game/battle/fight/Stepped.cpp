/*
 * Joins or leaves the clock; `place` makes a repeated call do nothing.
 */
#include "game/battle/fight/Stepped.h"

#include "game/battle/fight/FightClock.h"

namespace TDCore {

void Stepped::Join() {
    if (place < 0) FightClock::Add(*this);
}

void Stepped::Leave() {
    if (place >= 0) FightClock::Remove(*this);
}

} // namespace TDCore
