#pragma once

#include "game/battle/board/TowerType.h"
#include "game/battle/units/unit/Unit.h"
#include "game/battle/board/scripts/TowerScripts.h"

namespace TDCore {

/// A tower on a board. Its kind, element and merge effect come with its card's template.
class UnitTower : public Unit {
public:
    int PlayerInfoStaticId = -1; ///< The card.
    TowerType towerType = TowerType::Turret;
    TowerElement towerElement = TowerElement::None;
    bool alwaysElemental = true; ///< Else the element counts only while it is switched on.
    bool elementActive = false;
    TargetGroup targetGroup = TargetGroup::All;
    MergeEffect mergeEffect = MergeEffect::Random;

    TowerScripts scripts;

    int nodeID = 0;
    bool isPreview = false;                             ///< A copy that is only shown.
    bool isAltVersion = false;                          ///< It turned out to be the other version of its card.
    bool isSuperSaiyan = false, isSuperSaiyan2 = false; ///< The two phases of a tower that transforms.

    TowerElement ActiveElement() const { return alwaysElemental || elementActive ? towerElement : TowerElement::None; }

    TowerType GetTowerType() const override { return towerType; }
    UnitTower* GetTower() override { return this; }
    TargetGroup GetTargetGroup() const override { return targetGroup; }
    int GetNodeID() const override { return nodeID; }
    bool IsPreview() const override { return isPreview; }
    bool IsBasic() const override;
    bool IsTurret() const override;
    bool IsAOE() const override { return towerType == TowerType::AOE; }
    bool IsResource() const override;
    bool IsTrapTower() const override;
    float GetCooldown() const override;

    engine::Event<int> OnRemainingAmmoExplicitlyUpdated;
    void UpdateRemainingAmmo(int ammo) override;

    void Destroyed(bool spawnEffDestroyed) override;

    void OnEnable() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
