#include "game/battle/board/UnitTower.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/onhit/Sword.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/battle/units/unit/UnitList.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/CassetteController.h"

namespace TDCore {

/// Now and then, drops a sword on a creep that it has hit. The alternative version of the card does so only when its
/// timer runs out, and then drops one sword for each of its stars, on random creeps. The master decides where.
class SwordTowerScript : public AbstractTowerScript, public SwordMaker {
public:
    TemplateOf<TrapObject> onHitSword, timeTriggerSword;

    void Describe(engine::Fields& f) override {
        AbstractTowerScript::Describe(f);
        f("onHitSword", onHitSword)("timeTriggerSword", timeTriggerSword);
    }

    void OnStep() override {
        if (tower->isAltVersion) Sign().badge = TowerSign::Badge::Sword;
        else Sign().progress.reset(); // its timer has no effect
    }

    void OnTimeTriggered() override;
    void CreateOnHitSword(const glm::vec3& position, bool targetIsBoss) override;

    void CreateSword(bool byTheClock, const glm::vec3& position, bool targetIsBoss) {
        std::span<const int> abilities =
            byTheClock ? tower->Level().specialAbilityIDList : tower->Level().switchAbilityIDList;
        const std::size_t wanted = targetIsBoss ? 1 : 0;
        if (wanted < abilities.size()) abilities = abilities.subspan(wanted, 1);
        const TrapObject* sword = (byTheClock ? timeTriggerSword : onHitSword).Get();
        if (sword == nullptr) return;
        ObjectPoolManager::Spawn(*sword->object, position)
            ->GetComponent<TrapObject>()
            ->InitTrap(*tower, abilities, true, nullptr);
    }
};

static const RemoteCall<&SwordTowerScript::CreateSword> createSword{"CreateSword", From::Master};

void SwordTowerScript::CreateOnHitSword(const glm::vec3& position, bool targetIsBoss) {
    createSword.ToAll(*this, false, position, targetIsBoss);
}

void SwordTowerScript::OnTimeTriggered() {
    if (!tower->isAltVersion) return;
    UnitList targets;
    ActiveUnits::GetUnitsWithinRange(*targets, *tower);
    engine::Random& random = CassetteController::GetRandom(tower->IsPlayer, SpawnManager::IsBossWave());
    for (int star = 0; star <= tower->level && !targets.empty(); ++star) {
        const auto chosen = targets->begin() + random.Range(0, static_cast<int>(targets.size()));
        createSword.ToAll(*this, true, (*chosen)->GetPos(), (*chosen)->isBoss);
        targets->erase(chosen);
    }
}

static const engine::Registered<SwordTowerScript> registeredSwordTowerScript;

} // namespace TDCore
