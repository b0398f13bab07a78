#include "game/battle/units/onhit/OnHitBehaviour.h"

namespace TDCore {

/// Marks a tower as a nova. `NovaTowerScript` has its rules.
class Nova : public OnHitBehaviour {};

static const engine::Registered<Nova> registeredNova;

} // namespace TDCore
