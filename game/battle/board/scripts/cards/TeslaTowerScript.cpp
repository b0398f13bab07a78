#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/DamageBonusScript.h"
#include "game/battle/match/TDCore.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {

/// Gains charges from towers next to it, usually when they gain stars. Each charge adds more damage than the one
/// before. The node stores the charges, so the next tesla tower on this node can use them.
class TeslaTowerScript : public DamageBonusScript {
public:
    int maxBoostCount = 40;
    int maxVisualBoostCount = 40; ///< The charge at which the ring is full.
    float pow = 1.45f;

    void Describe(engine::Fields& f) override {
        DamageBonusScript::Describe(f);
        f("maxBoostCount", maxBoostCount)("maxVisualBoostCount", maxVisualBoostCount)("pow", pow);
    }

    void OnAwake() override { onLevelIncreaseE.Subscribe(this, &TeslaTowerScript::CheckDistance); }

    void OnBoardChanged() override {
        const bool isFull = Charge() >= maxBoostCount;
        SetLit(isFull);
        if (isFull) Buff(*tower, PerkedEffect(ItemConstants::TESLA_VISUAL_ID));
        Sign().count = Charge();
        Sign().countShimmers = true;
        Sign().SetProgress(static_cast<float>(Charge()), static_cast<float>(maxVisualBoostCount));
    }

    float GetBonusDamage(float, Unit&) override {
        const auto charge = static_cast<float>(Charge());
        return std::pow(charge + 1, pow) * charge * CustomStat();
    }

    void UpdateNodeCharge(int fromNode) {
        if (Node() == nullptr) return;
        ShowLinkTo(fromNode);
        gathering.Stop();
        gathering = CallLater(gatherSeconds, [this] { Sign().links = 0; });
        Node()->teslaCharge = std::min(Charge() + 1, maxBoostCount);
        OnBoardChanged();
    }

private:
    static constexpr double gatherSeconds = 0.8; ///< How long a link shows where a charge came from.

    NodeTD* Node() const { return tower->buildPlatform ? tower->buildPlatform->GetNode(tower->nodeID) : nullptr; }
    int Charge() const { return Node() != nullptr ? Node()->teslaCharge : 0; }
    void CheckDistance(UnitTower& risen, int node);

    engine::RoutineHandle gathering;
};

static const RemoteCall<&TeslaTowerScript::UpdateNodeCharge> updateNodeCharge{"UpdateNodeCharge", From::Master};

void TeslaTowerScript::CheckDistance(UnitTower& risen, int node) {
    if (Node() == nullptr || risen.IsPlayer != tower->IsPlayer || node == tower->nodeID) return;
    if (glm::distance(Node()->pos, TowerManager::GetNodePosition(risen.IsPlayer, node)) < Unit::supportRange)
        updateNodeCharge.ToAll(*this, node);
}

static const engine::Registered<TeslaTowerScript> registeredTeslaTowerScript;

} // namespace TDCore
