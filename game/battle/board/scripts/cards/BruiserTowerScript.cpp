#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/cards/RageScript.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/CassetteController.h"

namespace TDCore {

/// Has a chance to rage when there are a few creeps. Whether it rages or not, it then has to calm down before the next
/// attempt. During a boss wave it rages all the time. The master rolls for both devices.
class BruiserTowerScript : public RageScript {
public:
    int bruiserActivationThreshold = 3;

    BruiserTowerScript() : RageScript({ItemConstants::BRUISER_DMG_MULT, ItemConstants::BRUISER_SPEED}) {}

    void Describe(engine::Fields& f) override {
        RageScript::Describe(f);
        f("bruiserActivationThreshold", bruiserActivationThreshold);
    }

    void OnStep() override;
    void EnrageState(bool success) { success ? Enrage() : CalmDown(); }

private:
    bool bossEnraged = false;
};

static const RemoteCall<&BruiserTowerScript::EnrageState> enrageState{"EnrageState", From::Master};

void BruiserTowerScript::OnStep() {
    const bool bossWave = SpawnManager::IsBossWave();
    if (bossWave && !IsRaging()) enrageState.ToAll(*this, true);
    if (bossWave && IsRaging()) rageLeft = std::max(rageLeft, 1.0f);
    if (std::exchange(bossEnraged, bossWave) && !bossWave) enrageState.ToAll(*this, false);

    if (RemoteCalls::IsMaster() && IsReady() && CountCreeps() >= bruiserActivationThreshold) {
        const int roll = CassetteController::GetRandom(tower->IsPlayer, bossWave).Range(0, 100);
        enrageState.ToAll(*this, CustomStat() > static_cast<float>(roll));
    }
    Advance(bruiserActivationThreshold);
}

static const engine::Registered<BruiserTowerScript> registeredBruiserTowerScript;

} // namespace TDCore
