#pragma once

#include "game/battle/board/TowerArgs.h"
#include "game/battle/board/TowerConstruction.h"
#include "game/battle/board/TowerType.h"
#include "game/battle/board/scripts/TowerScripts.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

class BuildPlatform;

/// A tower on a board. Its kind, element, merge effect and scripts come with its card's template; `TowerManager` gives
/// it side, level and node before it is first active.
class UnitTower : public Unit {
    // First what every step reads, up to the construction.
    unsigned perksOfCache = 0;

public:
    TowerType towerType = TowerType::Turret;
    bool isInitialized = false;
    bool guestDeleted = false; ///< A guest has asked the master to take it away: it rests.
    TowerScripts scripts;
    TowerConstruction construction{*this};

    // ---------------------------------------------------------------- its card
    int PlayerInfoStaticId = -1; ///< The card.
    TowerElement towerElement = TowerElement::None;
    bool alwaysElemental = true; ///< Else the element counts only while it is switched on.
    bool elementActive = false;
    TargetGroup targetGroup = TargetGroup::All;
    MergeEffect mergeEffect = MergeEffect::Random;
    int limitInScene = 0; ///< So many may stand in a match; below 1: any number.
    int MetastasissCreepForPvp = -1, MetastasissCreepForCoop = -1; ///< The creeps that a summoner conjures.
    bool destroyOnTrigger = true;                                  ///< A mine goes with its blast.

    TowerElement ActiveElement() const { return alwaysElemental || elementActive ? towerElement : TowerElement::None; }
    int HighestLevel() const { return static_cast<int>(statsList.size()) - 1; }
    bool NormalMerge() const { return mergeEffect == MergeEffect::Random || mergeEffect == MergeEffect::Wildcard; }

    TowerType GetTowerType() const override { return towerType; }
    UnitTower* GetTower() override { return this; }
    TargetGroup GetTargetGroup() const override { return targetGroup; }
    bool IsBasic() const override;
    bool IsTurret() const final { return Has(towerType, TowerTrait::Turret); }
    bool IsAOE() const override { return towerType == TowerType::AOE; }
    bool IsResource() const override { return Has(towerType, TowerTrait::Resource); }
    bool IsTrapTower() const override { return Has(towerType, TowerTrait::Trap); }

    // Of a template.
    /// What a side pays for its next tower of this card, for each resource.
    std::vector<float> GetCost(bool isPlayer) const;
    /// A copy that is only shown: it is in no list and its scripts sleep.
    UnitTower& CreatePreview(bool isPlayer, int level, const glm::vec3& position) const;

    // ---------------------------------------------------------------- where it stands
    engine::Ref<BuildPlatform> buildPlatform;
    int nodeID = -1;
    bool isPreview = false;
    bool isMerging = false;

    int GetNodeID() const override { return nodeID; }
    bool IsPreview() const override { return isPreview; }
    bool IsMergeSource() const { return isMerging && isBeingDragged; }

    // ---------------------------------------------------------------- its life
    /// Makes it ready to fight. Its first step does that.
    void Init();
    bool InConstruction() const final { return construction.IsRunning(); }
    /// The master ends it on both devices.
    void Destroyed(bool spawnEffDestroyed) override;
    void DestroyTower(bool spawnEffDestroyed);

    // ---------------------------------------------------------------- what it carries into a rebuilt tower
    float altVersionPercent = 0; ///< The chance to be the other version of its card.
    int buildNumber = -1;        ///< 0 to 99, drawn by the master: decides that. Below 0: still to be drawn.
    bool isAltVersion = false;
    int valueTracker = 0;                               ///< A counter for its script.
    bool isSuperSaiyan = false, isSuperSaiyan2 = false; ///< The two phases of a tower that transforms.
    TowerArgs copiedArgs;                               ///< What it takes up in `Init`.
    TowerArgs GenerateTowerArgs() const;

    // ---------------------------------------------------------------- stats
    float GetCooldown() const override;
    /// Of one harvest, or of its purse.
    std::vector<float> GetRscGain() const;
    void GetRscGain(std::vector<float>& gain) const; ///< Into a list that has room already.
    /// Upgrades that its side has bought for its card.
    int GetPerkLevel() const;

    engine::Event<int> OnRemainingAmmoExplicitlyUpdated;
    void UpdateRemainingAmmo(int ammo) override;

    // ---------------------------------------------------------------- looks
    VisualObject effectBuilding, effectBuilt, effectSold, effectDestroyed, effectMerged, effectDemoted;
    TemplateOf<ShootObject> shootEffectObj;       ///< Is seen when a tower that doesn't shoot does its work.
    TemplateOf<ShootObject> uniqueShootEffectObj; ///< In its place while the special shot is on.
    float shootEffectDuration = 1;
    engine::Event<const std::string&> IconAnimationTrigger;

    /// How it answers to the tower under the player's finger.
    enum class DragHint { None, Refuses, Swaps };
    void SetDragHint(DragHint hint);
    engine::Event<DragHint> onDragHintChanged;

    void OnDisable() override;
    void OnStep() override;
    void PrefetchFields() const override;
    void PrefetchPointees() const override;
    void Describe(engine::Fields& f) override;

private:
    friend class TowerManager;
    UnitTower& InstantiateInactive(bool isPlayer, int level, const glm::vec3& position) const;
    void ShowLevel(bool playMergeAnimation);
    void MigrateTowerArgsFromOldTower();
    void ChangeIfAsked();
    void AddPerks() override;

    DragHint dragHint = DragHint::None;
};

} // namespace TDCore
