#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

/// Shows what a boss does, and to whom.
class BossLook : public engine::Component {
public:
    VisualObject area, heal, dash, call;
    VisualObject struck; ///< On each tower that an area attack has hit.

    void OnCreate() override {
        boss = object->GetComponentInParent<UnitCreep>();
        boss->abilities.onUsed.Subscribe(this, &BossLook::ShowAbility);
        boss->abilities.OnCreepAOEFunction.Subscribe(this, &BossLook::ShowStruck);
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("area", area)("heal", heal)("dash", dash)("call", call)("struck", struck);
    }

private:
    void ShowAbility(CreepType type) {
        using enum CreepType;
        boss->animations.Play(UnitAnimation::Attack);
        (type == AOE        ? area
         : type == SelfHeal ? heal
         : type == Dasher   ? dash
                            : call)
            .Spawn(boss->GetPos(), Transform().Rotation());
    }
    void ShowStruck(const std::vector<Unit*>& towers) {
        for (const Unit* tower : towers) struck.Spawn(tower->GetPos());
    }

    engine::Ref<UnitCreep> boss;
};

static const engine::Registered<BossLook> registeredBossLook;

} // namespace TDCore
