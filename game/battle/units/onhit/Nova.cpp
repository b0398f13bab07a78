#include "game/battle/units/onhit/OnHitBehaviour.h"

namespace TDCore {

/// Marks a tower as one of the novas; its script does the rest.
class Nova : public OnHitBehaviour {};

static const engine::Registered<Nova> registeredNova;

} // namespace TDCore
