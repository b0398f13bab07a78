#include "engine/drawing/Audience.h"
#include "engine/world/SpriteRenderer.h"
#include "engine/world/WorldText.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/waves/Path.h"
#include "game/battle/waves/SpawnManager.h"

#include <fmt/core.h>

namespace TDCore {

/// The portal at the start of a road. While it is open, it spins. When the boss of a duel is due, it spins the other
/// way, swallows creeps and counts up the boss's hit points. Then it stays closed until a boss is gone.
class RoadPortal : public engine::Component {
public:
    static constexpr float openSpin = -120, swallowSpin = 540; ///< Degrees per second.
    static constexpr float swallowSize = 1.3f, opening = 6;
    /// How far the number is moved towards the board, so that a long one stays on the screen.
    static constexpr float countInset = 0.95f;

    engine::Ref<engine::SpriteRenderer> swirl;
    engine::Ref<engine::WorldText> count;
    engine::Ref<engine::SceneObject> suction;
    engine::Color openColor, swallowColor;

    void OnUpdate() override {
        if (!engine::Audience::IsThere() || !SpawnManager::Available()) return;
        const bool isPlayer = object->GetComponentInParent<Path>()->IsPlayer();
        const BossMerge& merge = SpawnManager::Instance()->bosses.merge;
        const bool swallows = merge.IsRunning();
        const float seconds = engine::Time::Delta();

        const float wanted = swallows ? swallowSize : SpawnManager::Instance()->IsPortalOpen(isPlayer) ? 1 : 0;
        size = glm::mix(size, wanted, std::min(opening * seconds, 1.0f));
        swirl->Transform().SetLocalScale(size);
        swirl->Transform().Turn({0, 0, 1}, (swallows ? swallowSpin : openSpin) * seconds);
        swirl->color = swallows ? swallowColor : openColor;
        suction->SetActive(swallows);
        count->object->SetActive(swallows);
        if (!swallows) return;
        const glm::vec3 place = Transform().Position();
        count->Transform().SetPosition(place - glm::vec3(std::copysign(countInset, place.x), 0, 0));
        count->text = fmt::format("{:.0f}", Rounding::HalfToEven(merge.ShownHP(isPlayer)));
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("swirl", swirl)("count", count)("suction", suction)("openColor", openColor)("swallowColor", swallowColor);
    }

private:
    float size = 0;
};

static const engine::Registered<RoadPortal> registeredRoadPortal;

} // namespace TDCore
