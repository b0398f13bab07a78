#include "game/battle/units/unit/UnitAnimations.h"

#include "game/battle/units/unit/Unit.h"
#include "game/core/NbGameManager.h"

namespace TDCore {

void UnitAnimations::Play(UnitAnimation animation) {
    if (animation == UnitAnimation::Spawn && !playSpawnAnim) return;
    if (animation == UnitAnimation::Hit && (unit.isBoss || NbGameManager::settings.creepHitAnimation == 0))
        return TileAnimationTrigger("Hit");
    static constexpr std::pair<UnitAnimation, std::string_view> tileTriggers[] = {
        {UnitAnimation::Hit, "Hit_RED"},          {UnitAnimation::ElectricHit, "Hit_Electric"},
        {UnitAnimation::Attack, "Attack"},        {UnitAnimation::Spawn, "Spawn"},
        {UnitAnimation::StarUpgrade, "StarUpgrade"}, {UnitAnimation::PanelUpgrade, "PanelUpgrade"},
    };
    for (const auto& [each, trigger] : tileTriggers)
        if (each == animation) TileAnimationTrigger(trigger);
}

} // namespace TDCore
