#pragma once

#include "game/battle/units/databases/Database.h"
#include "game/battle/units/effects/Effect.h"

namespace TDCore {

/// The status effects. Rules of the game name some of them by id or by name.
class Effect_DB : public Database<Effect_DB, Effect> {
public:
    static constexpr const char *path = "DB/EffectDB", *list = "effectList";
};

} // namespace TDCore
