/*
 * Pays the side of a tower for as long as its mark on a creep lasts. `Init` takes the interval and
 * the amount from the tower once, `OnStep` counts down, and both pay through `Pay`. The particles
 * play on every machine that gets there, but only the master client grants the resource.
 */
#include "engine/world/ParticleSystem.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/onhit/CreepMarker.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

/// Gives the tower's side some hammers immediately, and then at regular intervals while creep and tower exist.
class PinataCreepScript : public CreepMarker {
public:
    // `Pay` must come last, since it reads `source` and `rscGain`. Later changes to the tower's
    // stats don't alter the amount.
    void Init(Unit& tower, Unit&) override {
        source = &tower;
        interval = left = tower.GetTimeInterval();
        rscGain.assign({tower.Get(&Stats::customStat), 0});
        Pay();
    }

    void OnStep() override {
        left -= engine::Time::Delta();
        if (left > 0) return;
        left = interval;
        Pay();
    }

    void OnDisable() override {
        CreepMarker::OnDisable();
        source = nullptr;
        ObjectPoolManager::Unspawn(object);
    }

private:
    void Pay() {
        if (auto* candies = object->GetComponentInChildren<engine::ParticleSystem>()) {
            candies->Clear();
            candies->Play();
        }
        // Without a source, for example after `OnDisable`, only the particles play.
        if (!source || !GameController::IsMasterClient()) return;
        RscManager::GainBonusRsc(rscGain, RscManager::GainType::Generic, source->IsPlayer);
        if (source->IsPlayer) onRscGainedByRscTower(static_cast<int>(rscGain.front()));
    }

    engine::Ref<Unit> source;
    std::vector<float> rscGain;
    float interval = 0, left = 0; ///< In seconds.
};

static const engine::Registered<PinataCreepScript> registeredPinataCreepScript;

} // namespace TDCore
