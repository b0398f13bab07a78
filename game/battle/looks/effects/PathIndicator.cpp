#include "engine/world/LineRenderer.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/waves/Path.h"

#include <algorithm>

namespace TDCore {

/// Draws a line along the way that creeps take, beginning with the path that the object belongs to.
class PathIndicator : public engine::Component {
public:
    using Needs = engine::LineRenderer;

    void OnEnable() override {
        onMatchReadyE.Subscribe(this, &PathIndicator::UpdatePath);
        onNewTowerE.Subscribe(this, [this](UnitTower&) { UpdateSoon(); });
        UpdateSoon();
    }
    void OnDisable() override {
        onMatchReadyE.Unsubscribe(this);
        onNewTowerE.Unsubscribe(this);
    }

private:
    /// Waits for two steps, since paths react to a new tower a moment later.
    void UpdateSoon() {
        StopRoutines();
        CallLater(2 * engine::Time::FixedStep(), &PathIndicator::UpdatePath);
    }

    void UpdatePath() {
        std::vector<glm::vec3>& points = GetComponent<engine::LineRenderer>()->points;
        points.clear();
        std::vector<const Path*> walked;
        const Path* path = object->GetComponentInParent<Path>();
        for (; path != nullptr && std::ranges::count(walked, path) == 0; path = path->GetNextShortestPath(false)) {
            walked.push_back(path);
            const std::vector<glm::vec3>& own = path->GetAllWaypointList();
            points.insert(points.end(), own.begin(), own.end());
            if (path->loop && !path->warpToStart && !own.empty()) points.push_back(own.front());
            if (path->IsEnd()) return;
        }
    }
};

static const engine::Registered<PathIndicator> registeredPathIndicator;

} // namespace TDCore
