#pragma once

#include "game/battle/board/TowerType.h"
#include "game/battle/units/effects/Effect.h"
#include "game/core/singletons/SceneSingleton.h"

struct Sender;

namespace TDCore {

class Unit;
class UnitTower;

/// Effects of a merge on units that take no part in it, mostly towers of the other board. The master starts them.
class BoardEffects : public SceneSingleton<BoardEffects> {
public:
    /// Does nothing if `kind` has no effect on other units. `source` is the merge's target, before it is replaced.
    static void Start(MergeEffect kind, UnitTower& source);
    /// Takes a star from a random tower of the other side, or in co-op adds one.
    static void SetupWolfEffect(UnitTower& source);

    /// Raised when an effect starts to fly from a node to a unit. It hits the unit a moment later.
    inline static engine::Event<MergeEffect, const glm::vec3& /*from*/, Unit& /*target*/> onEffectSentE;

    static void WolfEffectRPC(const Sender& sender, bool sendersSide, int sourceNode, int targetNode);
    static void StatusEffectRPC(const Sender& sender, MergeEffect kind, bool sendersSide, int sourceNode, Unit& target);

private:
    static engine::Routine DoWolfEffect(engine::Ref<UnitTower> target);
    static engine::Routine GiveHammers();
    static engine::Routine DoStatusEffect(engine::Ref<Unit> target, EffectPtr effect);
};

} // namespace TDCore
