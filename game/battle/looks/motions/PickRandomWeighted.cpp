#include "engine/core/Random.h"
#include "engine/scene/Component.h"

namespace TDCore {

/// Shows one of two objects. The second one appears one time in ten.
class PickRandomWeighted : public engine::Component {
public:
    engine::Ref<engine::SceneObject> ObjectA, ObjectB;

    void OnEnable() override {
        const bool isRare = engine::Random::Decoration().Range(0, 10) == 9;
        ObjectA->SetActive(!isRare);
        ObjectB->SetActive(isRare);
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("ObjectA", ObjectA)("ObjectB", ObjectB);
    }
};

static const engine::Registered<PickRandomWeighted> registeredPickRandomWeighted;

} // namespace TDCore
