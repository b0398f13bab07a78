#pragma once

#include "engine/scene/Layout.h"
#include "engine/values/Color.h"
#include "game/battle/board/TowerType.h"

namespace TDCore {

class Unit;
class UnitCreep;

/// The skin that a creep gets from an event or a remote setting, and the effect that it leaves when it dies.
class CreepSkin {
public:
    explicit CreepSkin(UnitCreep& creep) : creep(creep) {}

    bool hasSkins = false; ///< Whether this kind of creep has pictures in "Pictures/Creep/Skins".
    /// The event's skin, which makes the creep worth points. -1 if it has none.
    int eventCreep = -1;

    /// Called when the creep comes into play. Gives it a skin of the running event, if the event has one for it.
    void Begin();
    void SetEventSkin(int skin);
    /// Shows the event's skin or, without one, the skin from the remote setting.
    void Update();
    /// Called when the creep has been killed or has reached its exit.
    void AwardEventPoints();

    /// Returns the number of the current skin. 0 is the creep's own look.
    int Number() const;
    /// Returns a name such as "CreepSkin_3", "CreepSpeedSkin_3" or "CreepBossSkin_3".
    std::string GetChangedCreepSkinName(int skin) const;
    /// Returns the least distance between the creep's centre and the text with its hit points, so that the text doesn't
    /// hide the skin.
    float HPTextDistance() const;

    void HitBy(Unit& attacker);
    void ShowDeath() const;

private:
    UnitCreep& creep;
    int worn = 0;
    /// The effect that the skin leaves when the creep dies. If unset, it depends on the last attacker's element, but a
    /// boss keeps its own effect.
    engine::TemplateName ownDeath;
    TowerElement lastElement = TowerElement::None;
    engine::Color lastTowerColor;
};

} // namespace TDCore
