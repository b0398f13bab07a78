#include "game/battle/board/TowerArgs.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/signs/MiscEffect.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/unit/UnitList.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {

/// The timer of a tower that does something at regular intervals: it gives its timed effects to itself or to the creeps
/// in range, and notifies its other scripts. A timer that affects creeps waits until one is in range.
class TimeTriggerScript : public AbstractTowerScript {
public:
    void OnInit() override { countdown = tower->GetTimeInterval(); }
    void OnStep() override;
    float* ActiveCooldownParameter() override { return &countdown; }

    void OnSaveMigratedArgs(TowerArgs& args) const override { args.Set("timeEffectTriggerCountdown", countdown); }
    void OnRestoreMigratedArgs(const TowerArgs& args) override { args.Get("timeEffectTriggerCountdown", countdown); }

    void ApplyTimeTriggeredEffectRPC(const std::vector<int>& targetIDs) {
        UnitList targets;
        for (const int id : targetIDs)
            if (Unit* unit = remote::FindComponent<Unit>(id)) targets->push_back(unit);
        DoTimeTriggeredEffect(*targets);
    }

private:
    void DoTimeTriggeredEffect(const std::vector<Unit*>& targets) {
        const Stats& level = tower->Level();
        EffectList effects;
        for (const int id : level.timeTriggeredEffect) effects.push_back(PerkedEffect(id));
        if (effects.empty()) return;
        if (level.isTimeEffectSelf) {
            for (const EffectPtr& effect : effects) tower->ApplyEffect(effect);
            return;
        }
        for (Unit* target : targets)
            if (target->IsCreep() && !target->IsDestroyed())
                target->ApplyAttack(*AttackInfo::FromUnit(*tower, *target, false, {.effects = &effects}));
    }

    float countdown = 0;
};

static const RemoteCall<&TimeTriggerScript::ApplyTimeTriggeredEffectRPC> applyEffect{"ApplyTimeTriggeredEffectRPC",
                                                                                     From::Master};

void TimeTriggerScript::OnStep() {
    if (!IsWorking() || !tower->Level().hasTimeTriggeredEffect) return;
    const float interval = tower->GetTimeInterval();
    // While a recording is replayed, a sprout that is ready still waits until the recording changes it.
    const bool isReady = tower->effects.flags.randomSprout;
    Sign().SetProgress(isReady ? interval : interval - countdown, interval);
    if (countdown > 0) {
        countdown -= engine::Time::Delta();
        return;
    }
    UnitList targets;
    if (tower->Level().isTimeEffectSelf) targets->push_back(tower);
    else ActiveUnits::GetUnitsWithinRange(*targets, *tower);
    if (targets.empty()) return;

    countdown = interval - engine::Time::Delta();
    FireTimedEffect(*tower);
    if (RemoteCalls::IsOnline()) applyEffect.ToOthers(*this, RemoteCalls::IdsOf(targets));
    if (RemoteCalls::IsMaster()) DoTimeTriggeredEffect(*targets);
    tower->scripts.Call(&AbstractTowerScript::OnTimeTriggered);
    RecordTimeTrigger();
}

static const engine::Registered<TimeTriggerScript> registeredTimeTriggerScript;

} // namespace TDCore
