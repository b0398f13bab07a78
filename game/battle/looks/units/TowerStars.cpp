#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/UnitTower.h"

#include <algorithm>

namespace TDCore {

/// Shows a tower's level as a row of stars on a ribbon. Each level has its own colour, so that players find pairs
/// without counting, and the figure grows a little with each level.
class TowerStars : public engine::Component {
public:
    static constexpr int mostStars = 7;
    engine::Ref<engine::SpriteRenderer> stars, figure;
    float smallestFigure = 0.76f, largestFigure = 0.9f;

    void OnEnable() override {
        tower = object->GetComponentInParent<UnitTower>();
        OnLateUpdate();
    }
    void OnLateUpdate() override {
        const int level = std::clamp(tower->level, 0, mostStars - 1);
        if (std::exchange(shown, level) == level) return;
        stars->picture = engine::Picture(fmt::format("Pictures/Frame/Stars_{}", level + 1));
        figure->size = glm::vec2(glm::mix(smallestFigure, largestFigure, static_cast<float>(level) / (mostStars - 1)));
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("stars", stars)("figure", figure)("smallestFigure", smallestFigure);
        f("largestFigure", largestFigure);
    }

private:
    engine::Ref<UnitTower> tower;
    int shown = -1;
};

static const engine::Registered<TowerStars> registeredTowerStars;

} // namespace TDCore
