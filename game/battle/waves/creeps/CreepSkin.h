#pragma once

#include "engine/values/Color.h"
#include "engine/scene/Layout.h"
#include "game/battle/board/TowerType.h"

namespace TDCore {

class Unit;
class UnitCreep;

/// What a creep wears, for an event or by a remote setting, and what is left of it when it dies.
class CreepSkin {
public:
    explicit CreepSkin(UnitCreep& creep) : creep(creep) {}

    bool hasSkins = false; ///< Its kind has pictures in "Pictures/Creep/Skins".
    int eventCreep = -1;   ///< The skin that makes it worth event points.

    /// For a new life: draws whether it belongs to the running event, and dresses it.
    void Begin();
    void SetEventSkin(int skin);
    /// Dresses it as the event, or the setting, says now.
    void Update();
    /// It leaves play, killed or not.
    void AwardEventPoints();

    /// The one that it wears; 0 is its own look.
    int Number() const;
    /// "CreepSkin_3", "CreepSpeedSkin_3" or "CreepBossSkin_3".
    std::string GetChangedCreepSkinName(int skin) const;
    /// How far from its middle its hit points stand at least, so that they don't hide the skin.
    float HPTextDistance() const;

    void HitBy(Unit& attacker);
    void ShowDeath() const;

private:
    UnitCreep& creep;
    int worn = 0;
    engine::TemplateName ownDeath; ///< The skin's. Without one, the last tower that hit it decides.
    TowerElement lastElement = TowerElement::None;
    engine::Color lastTowerColor;
};

} // namespace TDCore
