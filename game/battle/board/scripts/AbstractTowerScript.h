#pragma once

#include "engine/scene/Component.h"
#include "game/battle/board/scripts/signs/TowerSign.h"
#include "game/battle/units/effects/Effect.h"

#include <vector>

namespace TDCore {

class AttackInfo;
class IMergeEffect;
class LevelPerk;
class TowerArgs;
class Unit;
class UnitTower;

/// A rule of one kind of tower. Most scripts are components of the card's template, on the tower's object or below it,
/// and every tower made from the template has its own. Override the hooks that you need. On a preview, a script
/// disables itself and gets no calls except `OnDestroyed`.
class AbstractTowerScript : public engine::Component {
public:
    UnitTower* GetTower() const { return tower; }

    // ---------------------------------------------------------------- lifecycle
    /// Called when the script is created. A tower that `TowerManager` builds already has its side, level and node.
    virtual void OnAwake() {}
    virtual void OnEnabled() {}
    /// Called in the tower's first step or earlier, before `OnRestoreMigratedArgs`.
    virtual void OnInit() {}
    /// Called in the tower's steps, after its own attack, and even while it is stunned or under construction.
    virtual void OnStep() {}
    /// Called before the towers' next step when a tower has been added or removed on either board, or when a level or
    /// perk has changed. All buffs have been removed: give those that apply now. Don't build or remove towers here.
    virtual void OnBoardChanged() {}
    /// Called when `OnBoardChanged` has run for all towers.
    virtual void OnBuffsGiven() {}
    /// Called when the tower has brought in a harvest.
    virtual void OnHarvested() {}
    /// Called when the tower's timer has run out. A timer that affects creeps waits until one is in range.
    virtual void OnTimeTriggered() {}
    /// Returns the timer (in seconds) that the tower waits for, or nullptr if that is its attack cooldown.
    virtual float* ActiveCooldownParameter() { return nullptr; }
    /// Called when the script is disabled and its routines have been stopped.
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {} ///< Also called on a preview.

    // ---------------------------------------------------------------- combat
    /// Called when an attack's damage has been calculated from the tower's stats, without the damage bonuses of scripts
    /// and the tower's experience level.
    virtual void ModifyDamage(AttackInfo& /*attack*/, Unit& /*target*/) {}
    /// Called after `ModifyDamage`, when it is also decided whether the attack kills instantly.
    virtual void OnAttackMade(const AttackInfo& /*attack*/) {}
    /// Called when a hit has taken the tower's last hit point.
    virtual void OnKilled() {}
    /// Override this to replace the path along which the tower's shots are shown.
    virtual void ChooseShotPath(std::vector<glm::vec3>& /*points*/) {}

    // ---------------------------------------------------------------- merging
    /// Returns the script's own merge effect, or nullptr if it has none. The effect belongs to the script.
    virtual IMergeEffect* GetMergeEffect() { return nullptr; }
    /// Returns whether effects may change the tower with `TowerChanges::Transform`.
    virtual bool AllowsTransform() const { return true; }
    /// A rebuilt tower has new scripts, which only know what the old ones save here.
    virtual void OnSaveMigratedArgs(TowerArgs&) const {}
    virtual void OnRestoreMigratedArgs(const TowerArgs&) {}
    /// Called when a copy of the tower is shown, such as the one that the player drags. Override it to make this
    /// `preview` look like the tower.
    virtual void OnDragNDropCreated(UnitTower& /*preview*/) {}

    void OnCreate() final;
    void OnEnable() final;
    void OnDisable() final;
    void OnDestroy() final;

protected:
    /// Gives an effect that `TowerBuffs` removes before the next `OnBoardChanged`.
    static void Buff(UnitTower& receiver, const EffectPtr& effect, int copies = 1);
    /// Gives the effects to the neighbours that the tower supports, and shows links to them.
    void Support(const EffectList& effects);
    /// Lets the tower shine and fire its special shot. Scripts set this while their rule applies.
    void SetLit(bool lit);

    // These return effects as changed by the side's perks, and throw if the content lacks the effect.
    EffectPtr OwnEffect() const; ///< The tower's first on-hit effect.
    EffectPtr SwitchEffect(std::size_t index) const;
    EffectPtr PerkedEffect(int effectID) const;

    float CustomStat() const;
    /// Returns the number of the side's towers of this card, including this one.
    int CountOwnKind() const;
    /// Returns the lengths of the tower's phases, in seconds.
    std::vector<float> Phases() const;
    /// Returns the skill that the side has chosen for the card, or nullptr if it isn't of class `T`.
    template <class T> const T* Skill() const { return dynamic_cast<const T*>(SelectedPerk()); }
    /// Shows the sign of the tower's skill, if it has one, whenever `acts` becomes true.
    void SetSkillActs(bool acts);
    /// Returns whether the tower is neither under construction nor stunned.
    bool IsWorking() const;

    /// Writes to the player's recording that the tower's timer has run out, or that its rage has begun.
    void RecordTimeTrigger() const;

    TowerSign& Sign() const;
    void ShowLinkTo(const UnitTower& neighbour);
    void ShowLinkTo(int neighbouringNode);

    UnitTower* tower = nullptr; ///< Exists at least as long as the script.

private:
    const LevelPerk* SelectedPerk() const;

    bool skillActs = false;
};

} // namespace TDCore
