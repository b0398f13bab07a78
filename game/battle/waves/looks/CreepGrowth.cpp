#include "engine/world/SpriteRenderer.h"
#include "game/battle/waves/UnitCreep.h"

#include <algorithm>
#include <utility>

namespace TDCore {

/// Draws the common creep larger and better armoured the more hit points it starts with, so that a hard wave looks
/// hard. A creep with a skin only gets larger.
class CreepGrowth : public engine::Component {
public:
    struct Stage {
        float fromHP = 0, size = 1;
        engine::Picture picture;

        void Describe(engine::Fields& f) { f("fromHP", fromHP)("size", size)("picture", picture); }
    };

    std::vector<Stage> stages; ///< From the weakest to the strongest. The first one has the creep's own picture.
    engine::Ref<engine::SpriteRenderer> sprite;
    engine::Ref<engine::SceneObject> body;

    void OnEnable() override {
        creep = object->GetComponentInParent<UnitCreep>();
        shown = {};
    }

    void OnLateUpdate() override {
        if (creep->prefabID != UnitCreep::baseCreepID) return SetEnabled(false);
        const std::pair now(creep->originalHp, creep->skin.Number());
        if (std::exchange(shown, now) == now) return;
        const Stage* reached = &stages.at(0);
        for (const Stage& stage : stages)
            if (stage.fromHP <= creep->originalHp) reached = &stage;
        body->transform.SetLocalScale(reached->size);
        const bool wearsOwn = std::ranges::count(stages, sprite->picture, &Stage::picture) > 0;
        if (wearsOwn) sprite->picture = reached->picture;
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("stages", stages)("sprite", sprite)("body", body);
    }

private:
    engine::Ref<UnitCreep> creep;
    std::pair<float, int> shown; ///< The hit points and the skin that the look was chosen for.
};

static const engine::Registered<CreepGrowth> registeredCreepGrowth;

} // namespace TDCore
