#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/battle/board/TowerType.h"
#include "game/battle/units/effects/Effect.h"

struct Sender;

namespace TDCore {

class Unit;
class UnitTower;

/// What a merge does to towers that have no part in it, mostly those of the other board. The device on which the merge
/// happens chooses whom it hits, and both devices then do it.
class BoardEffects : public SceneSingleton<BoardEffects> {
public:
    /// Nothing for a kind that has no such effect. The source is the merge's target, before it is replaced.
    static void Start(MergeEffect kind, UnitTower& source);
    /// Bites a star off a tower of the other side; a partner's tower gains one.
    static void SetupWolfEffect(UnitTower& source);

    /// Something is on its way from a node to a unit, and is there in a moment.
    inline static engine::Event<MergeEffect, const glm::vec3& /*from*/, Unit& /*target*/> onEffectSentE;

    static void WolfEffectRPC(const Sender& sender, bool sendersSide, int sourceNode, int targetNode);
    static void StatusEffectRPC(const Sender& sender, MergeEffect kind, bool sendersSide, int sourceNode, Unit& target);

private:
    static engine::Routine DoWolfEffect(engine::Ref<UnitTower> target);
    static engine::Routine GiveHammers();
    static engine::Routine DoStatusEffect(engine::Ref<Unit> target, EffectPtr effect);
};

} // namespace TDCore
