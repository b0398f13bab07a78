#include "game/battle/board/TowerManager.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/rules/EventRule.h"

namespace TDCore {

struct MoveTowersData {
    bool moveTurret = false, moveSupport = false, moveTrap = false;
    std::vector<int> moveTowerID; ///< Cards whose towers may always be moved.

    bool operator()(const UnitTower& tower) const {
        if (std::ranges::count(moveTowerID, tower.PlayerInfoStaticId) > 0) return true;
        if (tower.IsTurret()) return moveTurret;
        if (Has(tower.towerType, TowerTrait::BasicSupport)) return moveSupport;
        return tower.IsTrapTower() && moveTrap;
    }

    void Describe(engine::Fields& f) {
        f("moveTurret", moveTurret)("moveSupport", moveSupport)("moveTrap", moveTrap)("moveTowerID", moveTowerID);
    }
};

/// The event in which towers may be dropped on a free node of their board.
class MoveTowersDataHandler : public engine::Component {
public:
    void OnCreate() override {
        onMatchReadyE.Subscribe(this, [] {
            if (auto mayMove = LoadEventRule<MoveTowersData>(EventID::MoveTowers, AssetManager::LoadMoveTowersData))
                TowerManager::Instance()->rules.mayMove = std::move(*mayMove);
        });
    }
};

static const engine::Registered<MoveTowersDataHandler> registeredMoveTowersDataHandler;

} // namespace TDCore
