#include "game/battle/units/onhit/OnHitBehaviour.h"

namespace TDCore {

/// Does nothing. `NovaTowerScript` has the rules for nova towers.
class Nova : public OnHitBehaviour {};

static const engine::Registered<Nova> registeredNova;

} // namespace TDCore
