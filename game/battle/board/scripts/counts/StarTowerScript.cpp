#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/DamageBonusScript.h"
#include "game/battle/board/scripts/Neighbours.h"

namespace TDCore {

/// Its bonus damage grows with its own stars multiplied by those of its neighbours. The bonus is higher still while all
/// four neighbours have as many stars as this tower.
class StarTowerScript : public DamageBonusScript {
public:
    static constexpr int sides = 4;

    void OnBoardChanged() override {
        int matching = 0;
        adjacentStars = 0;
        Sign().links = 0;
        for (const UnitTower* neighbour : Neighbours::GetAdjacentTowers(*tower)) {
            if (neighbour == tower) continue;
            adjacentStars += neighbour->level + 1;
            if (neighbour->level == tower->level) ++matching;
            ShowLinkTo(*neighbour);
        }
        allMatch = matching == sides;
        SetLit(allMatch);
    }

    float GetBonusDamage(float baseDamage, Unit&) override {
        const float factor = allMatch ? tower->Level().switchDamageMultiplier : 1;
        return CustomStat() * static_cast<float>(adjacentStars * (tower->level + 1)) * factor * baseDamage;
    }

private:
    int adjacentStars = 0;
    bool allMatch = false;
};

static const engine::Registered<StarTowerScript> registeredStarTowerScript;

} // namespace TDCore
