#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"

namespace TDCore {

class Merge;
class SaiyanScript;
class UnitCreep;
class UnitTower;
struct TowerContract;

/// A skill: a perk that a player has chosen for a card. Each side of a match has its own copy, which reacts to what
/// happens on that side. Other rules ask `LevelPerk_DB` whether a skill from the folder `markers` was chosen.
/// The menu uses the database's templates to show which skills there are.
class LevelPerk : public engine::Component {
public:
    int towerStaticId = -1; ///< Id of the card that the skill is for.
    int prefabID = -1;
    int StaticPerkId = -1;                 ///< Id in players' records, matches and recordings.
    std::string perkName, perkDescription; ///< Not translated.
    engine::Picture perkIcon;
    int unlockLevel = 0;  ///< The displayed card level from which the skill can be chosen.
    int unlockSeason = 0; ///< The first season in which the skill is offered.

    bool IsPlayer = false; ///< Whether the skill belongs to the player's side in a match.

    // These return texts in the player's language.
    std::string PerkName() const;
    std::string PerkDescription() const;

    /// Returns true with a probability of `chance`, drawn from the random numbers for combat.
    static bool Roll(float chance, bool isPlayer);

    /// Raised when a skill has taken effect at `position`.
    inline static engine::Event<const LevelPerk&, bool /*isPlayer*/, const glm::vec3& /*position*/> onActedE;
    /// Shows on this device that the skill has taken effect. For rules that both devices run themselves.
    void ShowSign(const UnitTower& tower) const;
    /// Like `ShowSign`, but on both devices. For decisions that only the master makes.
    void ShowSignOnBoth(bool isPlayer, int node) const;

    void OnEnable() override;
    void Describe(engine::Fields& f) override;

protected:
    bool IsOfCard(const UnitTower& tower) const;

    // These hooks run on both devices.
    virtual void OnTowerBuilt(UnitTower&) {}
    virtual void OnTowerDestroyed(UnitTower&) {}
    virtual void OnCreepSpawned(UnitCreep&) {}
    virtual void OnCreepKilled(UnitCreep&) {}
    virtual void OnMergeSettled(const Merge&) {}
    virtual void OnSaiyanPhaseChange(SaiyanScript&, int /*phase*/) {}
    // These hooks run on the master.
    virtual void OnPreProcessBuildTower(TowerContract&) {}
    virtual void OnPreprocessMerge(UnitTower& /*dragged*/, UnitTower& /*target*/) {}
    virtual void ModifyMergeResult(Merge&) {}
    // These hooks run on the device of the player who is dragging.
    virtual void OnTowerDrag(UnitTower& /*lifted*/) {}
    virtual void OnTowerDragFinished() {}

private:
    /// Calls `hook` for events whose first argument belongs to the skill's side.
    template <class First, class... Rest>
    void Listen(engine::Event<First, Rest...>& event, void (LevelPerk::*hook)(First, Rest...));
    void OnTowersChanged(UnitTower& tower);
};

} // namespace TDCore
