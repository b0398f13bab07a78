#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

static const engine::Registered<LevelPerk> registered;

void LevelPerk::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("towerStaticId", towerStaticId)("prefabID", prefabID)("StaticPerkId", StaticPerkId);
    f("perkName", perkName)("perkDescription", perkDescription)("perkIcon", perkIcon);
    f("unlockLevel", unlockLevel)("unlockSeason", unlockSeason);
}

} // namespace TDCore
