#include "game/battle/perks/LevelPerk.h"

#include "game/core/texts/LocalizationManager.h"

#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<LevelPerk> registered;

void LevelPerk::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("towerStaticId", towerStaticId)("prefabID", prefabID)("StaticPerkId", StaticPerkId);
    f("perkName", perkName)("perkDescription", perkDescription)("perkIcon", perkIcon);
    f("unlockLevel", unlockLevel)("unlockSeason", unlockSeason);
}

std::string LevelPerk::PerkName() const {
    return LocalizationManager::GetTextWithTag(fmt::format("txtLevelPerk{}Name", StaticPerkId), {},
                                               XMLDatabase::PlayerInfoStatic);
}

std::string LevelPerk::PerkDescription() const {
    return LocalizationManager::GetTextWithTag(fmt::format("txtLevelPerk{}Desc", StaticPerkId), {},
                                               XMLDatabase::PlayerInfoStatic);
}

} // namespace TDCore
