#include "game/battle/units/traps/TrapObject.h"

#include <algorithm>

namespace TDCore {

/// Gives an effect to creeps that step into the trap. The effect lasts as long as the sigil itself.
class SigilTrapScript : public TrapObject {
protected:
    float EffectDuration() const override { return std::max(duration - currentLifetime, 0.0f); }
};

static const engine::Registered<SigilTrapScript> registeredSigilTrapScript;

} // namespace TDCore
