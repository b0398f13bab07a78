#include "engine/values/Gradient.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/looks/numbers/HealthDisplays.h"
#include "game/core/singletons/SceneSingleton.h"

namespace TDCore {

/// Gives each creep a bar. A full bar stands for the most hit points that the creep has had.
class HealthBarPool : public SceneSingleton<HealthBarPool, HealthDisplays> {
public:
    engine::Gradient colours; ///< The bar's colour, from an empty bar to a full one.

    void OnCreate() override {
        if (Available()) SetEnabled(false);
        else SceneSingleton::OnCreate();
    }
    void Describe(engine::Fields& f) override {
        HealthDisplays::Describe(f);
        f("colours", colours);
    }

private:
    bool IsChosen() const override { return Experiment() != 0; }
    void Place(const Display& display) const override {
        const glm::vec3 side(1, 1, Experiment() == 2 ? -1 : 1);
        display.look->transform.SetLocalPosition((*prefab).transform.LocalPosition() * side);
    }
    void Show(const Display& display) const override {
        auto& fill = *display.look->Find("HealthFill")->GetComponent<engine::SpriteRenderer>();
        fill.fillAmount = display.maxHP > 0 ? display.shownHP / display.maxHP : 0;
        fill.color = colours.At(fill.fillAmount);
    }
};

static const engine::Registered<HealthBarPool> registeredHealthBarPool;

} // namespace TDCore
