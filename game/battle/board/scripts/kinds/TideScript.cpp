#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/waves/Path.h"

namespace TDCore {

/// A tide rolls over the rival's creeps, or in co-op back along the own path.
class TideScript : public AbstractTowerScript {
public:
    void ChooseShotPath(std::vector<glm::vec3>& points) override {
        const bool coop = GameControl::IsCoopMode();
        const Path* path = Path::OfSide(coop ? tower->IsPlayer : !tower->IsPlayer);
        if (path == nullptr) return;
        points = path->GetAllWaypointList();
        if (coop) std::ranges::reverse(points);
    }
};

static const engine::Registered<TideScript> registered;

} // namespace TDCore
