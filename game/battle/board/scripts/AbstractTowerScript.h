#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace TDCore {

class AttackInfo;
class IMergeEffect;
class TowerArgs;
class Unit;
class UnitTower;

/// A rule of one kind of tower. The card's template carries it, on the tower's object or below, and every tower made
/// from it has its own. Override the hooks that you need. On a preview a script switches itself off and hears nothing.
class AbstractTowerScript : public engine::Component {
public:
    UnitTower* GetTower() const { return tower; }

    // ---------------------------------------------------------------- life
    /// The tower knows its side, level and node by now.
    virtual void OnAwake() {}
    virtual void OnEnabled() {}
    /// In the tower's first step, before it gets back what it carried from an earlier tower.
    virtual void OnInit() {}
    /// In every step of the running match, after the tower's own attack.
    virtual void OnStep() {}
    /// Its routines have ended.
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {} ///< On a preview too.

    // ---------------------------------------------------------------- combat
    /// An attack's damage has been rolled; bonuses of perks and levels come after this.
    virtual void ModifyDamage(AttackInfo& /*attack*/, Unit& /*target*/) {}
    /// All about an attack is decided.
    virtual void OnAttackMade(const AttackInfo& /*attack*/) {}
    /// A hit has taken the tower's last hit point.
    virtual void OnKilled() {}
    /// The points that the looks of its shots run along, for a tower that has a way of its own.
    virtual void ChooseShotPath(std::vector<glm::vec3>& /*points*/) {}

    // ---------------------------------------------------------------- merging
    /// For a card whose way to merge is none of the usual ones. The script keeps it.
    virtual IMergeEffect* GetMergeEffect() { return nullptr; }
    /// Whether an effect may turn the tower into another card.
    virtual bool AllowsTransform() const { return true; }
    /// A rebuilt tower has new scripts: only what they write here reaches it.
    virtual void OnSaveMigratedArgs(TowerArgs&) const {}
    virtual void OnRestoreMigratedArgs(const TowerArgs&) {}
    /// The player has lifted the tower: makes the copy under the finger look like it.
    virtual void OnDragNDropCreated(UnitTower& /*preview*/) {}

    void OnCreate() final;
    void OnEnable() final;
    void OnDisable() final;
    void OnDestroy() final;

protected:
    UnitTower* tower = nullptr; ///< Lives at least as long as the script.
};

} // namespace TDCore
