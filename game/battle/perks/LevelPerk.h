#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"

namespace TDCore {

class Merge;
class SaiyanScript;
class UnitCreep;
class UnitTower;
struct TowerContract;

/// A skill: a perk that a player has chosen for a card. A match has a copy of each side's, which hears what happens on
/// that side through the hooks below. A marker has no hooks: its card's rule asks `LevelPerk_DB` whether it was chosen.
/// The database's templates also tell the menu what there is to choose.
class LevelPerk : public engine::Component {
public:
    int towerStaticId = -1; ///< The card that it is for.
    int prefabID = -1;
    int StaticPerkId = -1;                 ///< What players' records, opponents and recordings call it.
    std::string perkName, perkDescription; ///< Without translation.
    engine::Picture perkIcon;
    int unlockLevel = 0;  ///< The card's shown level from which it can be chosen.
    int unlockSeason = 0; ///< The season from which it is offered.

    bool IsPlayer = false; ///< The side of one that plays along.

    // In the player's language.
    std::string PerkName() const;
    std::string PerkDescription() const;

    /// Draws from a side's chance of combat.
    static bool Roll(float chance, bool isPlayer);

    /// A skill has acted there.
    inline static engine::Event<const LevelPerk&, bool /*isPlayer*/, const glm::vec3& /*position*/> onActedE;
    /// For what both devices work out by themselves.
    void ShowSign(const UnitTower& tower) const;
    /// For what only the master decides.
    void ShowSignOnBoth(bool isPlayer, int node) const;

    void OnEnable() override;
    void Describe(engine::Fields& f) override;

protected:
    bool IsOfCard(const UnitTower& tower) const;

    // On both devices.
    virtual void OnTowerBuilt(UnitTower&) {}
    virtual void OnTowerDestroyed(UnitTower&) {}
    virtual void OnCreepSpawned(UnitCreep&) {}
    virtual void OnCreepKilled(UnitCreep&) {}
    virtual void OnMergeSettled(const Merge&) {}
    virtual void OnSaiyanPhaseChange(SaiyanScript&, int /*phase*/) {}
    // On the master.
    virtual void OnPreProcessBuildTower(TowerContract&) {}
    virtual void OnPreprocessMerge(UnitTower& /*dragged*/, UnitTower& /*target*/) {}
    virtual void ModifyMergeResult(Merge&) {}
    // Where the finger is.
    virtual void OnTowerDrag(UnitTower& /*lifted*/) {}
    virtual void OnTowerDragFinished() {}

private:
    /// Hands on those events whose first value belongs to the skill's side.
    template <class First, class... Rest>
    void Listen(engine::Event<First, Rest...>& event, void (LevelPerk::*hook)(First, Rest...));
    void OnTowersChanged(UnitTower& tower);
};

} // namespace TDCore
