#include "game/battle/units/traps/TrapObject.h"

#include <algorithm>

namespace TDCore {

/// Marks whoever steps in for as long as the sigil itself still lasts.
class SigilTrapScript : public TrapObject {
protected:
    float EffectDuration() const override { return std::max(duration - currentLifetime, 0.0f); }
};

static const engine::Registered<SigilTrapScript> registeredSigilTrapScript;

} // namespace TDCore
