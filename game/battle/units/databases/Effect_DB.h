#pragma once

#include "game/battle/units/databases/Database.h"
#include "game/battle/units/effects/Effect.h"

#include <string_view>

namespace TDCore {

/// The status effects. Rules of the game name some of them by id or by name.
class Effect_DB : public Database<Effect_DB, Effect> {
public:
    static constexpr const char *path = "DB/EffectDB", *list = "effectList";

    using Database::GetPrefab;
    static EffectPtr GetPrefab(std::string_view name) {
        for (const EffectPtr& effect : GetList())
            if (effect->name == name) return effect;
        return nullptr;
    }
};

} // namespace TDCore
