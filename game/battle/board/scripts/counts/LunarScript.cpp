/*
 * Counts the side's towers of this card in `OnBoardChanged` and derives everything else from that
 * one number: the tower's look, its own buff and the list of effects that `Support` passes on.
 */
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/looks/units/PerkVisuals.h"
#include "game/battle/perks/skills/markers/MoonlightCountReduction.h"

namespace TDCore {

/// Gives its neighbours a dim light, or three other effects while its side has certain numbers of towers of this card.
class LunarScript : public AbstractTowerScript {
public:
    static constexpr std::array requiredLunarTowerCount{3, 5, 7};
    enum SwitchList { FullMoon, DimLight, FirstBright, SecondBright, ThirdBright };

    void OnBoardChanged() override {
        auto count =
            std::ranges::count_if(TowerManager::GetActiveTowerList(tower->IsPlayer), [&](const UnitTower* other) {
                return other->prefabID == tower->prefabID && !other->isMerging;
            });
        if (Skill<MoonlightCountReduction>() != nullptr) ++count;
        // The count must equal one of the numbers exactly, so a fourth tower ends the bonus. The
        // skill's extra one is already included: with it, two towers count as three and four count
        // as five.
        const bool isFull = std::ranges::count(requiredLunarTowerCount, count) > 0;
        SetLit(isFull);
        SetSkillActs(isFull);
        if (const auto* visuals = tower->object->GetComponentInChildren<PerkVisuals>(true)) {
            if (isFull && Skill<MoonlightCountReduction>() != nullptr)
                visuals->EnableVisual(PerkVisuals::Type::Generic);
            else visuals->DisableVisual(PerkVisuals::Type::Generic);
        }

        EffectList given = tower->GetSupportEffect();
        if (isFull) {
            Buff(*tower, SwitchEffect(FullMoon));
            const int dim = SwitchEffect(DimLight)->prefabID;
            // The bright effects replace `DimLight` instead of adding to it, so it is first taken
            // out of the local list by its ID.
            std::erase_if(given, [&](const EffectPtr& effect) { return effect->prefabID == dim; });
            for (const auto bright : {FirstBright, ThirdBright, SecondBright}) given.push_back(SwitchEffect(bright));
        }
        Support(given);
    }
};

static const engine::Registered<LunarScript> registeredLunarScript;

} // namespace TDCore
