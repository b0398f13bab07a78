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
    /// Before the next step, when towers have come or gone on either board, or a level or a perk has changed. All buffs
    /// have been taken away: give those that hold now. Build and remove nothing here.
    virtual void OnBoardChanged() {}
    /// After that, when every tower has had its turn.
    virtual void OnBuffsGiven() {}
    /// The tower has brought in its harvest.
    virtual void OnHarvested() {}
    /// The tower's clock has run out, with creeps in its reach.
    virtual void OnTimeTriggered() {}
    /// The seconds until the tower next acts, for a tower that keeps them apart from its attack's cooldown.
    virtual float* ActiveCooldownParameter() { return nullptr; }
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
    /// Gives an effect until the board next changes.
    static void Buff(UnitTower& receiver, const EffectPtr& effect, int copies = 1);
    /// Gives the effects to the neighbours that the tower supports, and shows the links to them.
    void Support(const EffectList& effects);
    /// While its rule holds a tower shines and fires its special shot.
    void SetLit(bool lit);

    // Effects as the side's perks change them. These throw when the content lacks them.
    EffectPtr OwnEffect() const; ///< The first that the card has for itself.
    EffectPtr SwitchEffect(std::size_t index) const;
    EffectPtr PerkedEffect(int effectID) const;

    float CustomStat() const;
    /// The side's towers of this card, this one included.
    int CountOwnKind() const;
    /// The lengths of the tower's phases, in seconds.
    std::vector<float> Phases() const;
    /// The skill that the side has chosen for the card, if it is of this class.
    template <class T> const T* Skill() const { return dynamic_cast<const T*>(SelectedPerk()); }
    /// Says whether the tower owes its present state to its skill. The skill's sign shows when that begins.
    void SetSkillActs(bool acts);
    /// Not being built, and not stunned.
    bool IsWorking() const;

    /// Writes into the player's recording that the tower has acted by its clock.
    void RecordTimeTrigger() const;

    TowerSign& Sign() const;
    void ShowLinkTo(const UnitTower& neighbour);
    void ShowLinkTo(int neighbouringNode);

    UnitTower* tower = nullptr; ///< Lives at least as long as the script.

private:
    const LevelPerk* SelectedPerk() const;

    bool skillActs = false;
};

} // namespace TDCore
