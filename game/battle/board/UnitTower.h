#pragma once

#include "game/battle/board/TowerArgs.h"
#include "game/battle/board/TowerConstruction.h"
#include "game/battle/board/TowerType.h"
#include "game/battle/board/scripts/TowerScripts.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

class BuildPlatform;

/// A tower on a board, made from its card's template. When `TowerManager` builds a tower, it sets the side, level and
/// node before activating the tower.
class UnitTower : public Unit {
    // The fields that every step reads come first, up to `construction`.
    unsigned perksOfCache = 0;

public:
    TowerType towerType = TowerType::Turret;
    bool isInitialized = false;
    /// Whether this device is a guest that waits for the master to merge, move or remove the tower. The tower doesn't
    /// act until then.
    bool guestDeleted = false;
    TowerScripts scripts;
    TowerConstruction construction{*this};

    // ---------------------------------------------------------------- card
    int PlayerInfoStaticId = -1; ///< The card's id.
    TowerElement towerElement = TowerElement::None;
    bool alwaysElemental = true; ///< If false, the element counts only while `elementActive` is set.
    bool elementActive = false;
    TargetGroup targetGroup = TargetGroup::All;
    MergeEffect mergeEffect = MergeEffect::Random;
    /// If a match has this many, players can't put another on their board by hand. Below 1 for no limit.
    int limitInScene = 0;
    int MetastasissCreepForPvp = -1, MetastasissCreepForCoop = -1; ///< Ids of the creeps that a summoner conjures.
    bool destroyOnTrigger = true;                                  ///< Whether a mine is used up when it explodes.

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

    // Call these on a card's template.
    std::vector<float> GetCost(bool isPlayer) const;
    /// Creates a copy that is only displayed: it is in no list, and its scripts are off.
    UnitTower& CreatePreview(bool isPlayer, int level, const glm::vec3& position) const;

    // ---------------------------------------------------------------- place on the board
    engine::Ref<BuildPlatform> buildPlatform;
    int nodeID = -1;
    bool isPreview = false;
    bool isMerging = false;

    int GetNodeID() const override { return nodeID; }
    bool IsPreview() const override { return isPreview; }
    bool IsMergeSource() const { return isMerging && isBeingDragged; }

    // ---------------------------------------------------------------- lifecycle
    /// Prepares the tower to fight, at the latest in its first step.
    void Init();
    bool InConstruction() const final { return construction.IsRunning(); }
    /// Destroys the tower on both devices. Only the master can do this.
    void Destroyed(bool spawnEffDestroyed) override;
    void DestroyTower(bool spawnEffDestroyed);

    // ---------------------------------------------------------------- variants, and what a rebuilt tower inherits
    float altVersionPercent = 0; ///< Chance, in percent, that this is the alternative version of its card.
    int buildNumber = -1;        ///< 0 to 99, drawn at random. Below 0 if not drawn yet.
    bool isAltVersion = false;
    int valueTracker = 0; ///< For scripts that count something. None does at present.
    /// The phases of `SaiyanScript`: whether it is past the first one, and whether it is in the third.
    bool isSuperSaiyan = false, isSuperSaiyan2 = false;
    TowerArgs copiedArgs; ///< The state of the tower that this one replaces. `Init` restores it.
    TowerArgs GenerateTowerArgs() const;

    // ---------------------------------------------------------------- stats
    float GetCooldown() const override;
    /// Returns how much of each resource the tower yields.
    std::vector<float> GetRscGain() const;
    void GetRscGain(std::vector<float>& gain) const; ///< Reuses the memory of `gain`.
    /// Returns the number of upgrades that the side has bought for this card in the match.
    int GetPerkLevel() const;

    engine::Event<int> OnRemainingAmmoExplicitlyUpdated;
    void UpdateRemainingAmmo(int ammo) override;

    // ---------------------------------------------------------------- looks
    VisualObject effectBuilding, effectBuilt, effectSold, effectDestroyed, effectMerged, effectDemoted;
    TemplateOf<ShootObject> shootEffectObj;       ///< Shown when a tower acts without shooting.
    TemplateOf<ShootObject> uniqueShootEffectObj; ///< Can replace `shootEffectObj` while the special shot is on.
    float shootEffectDuration = 1;
    engine::Event<const std::string&> IconAnimationTrigger;

    /// How the tower reacts to another one that the player is dragging.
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
