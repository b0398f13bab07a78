#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

/// Lets a button make a copy of a layout, or end an object: `on.click="Instantiate.Create(ui/Badge)"`.
class Instantiate : public engine::Component {
public:
    engine::Ref<engine::SceneObject> parent; ///< Of the copies. Without one they are roots of the scene.
    engine::Ref<engine::SceneObject> target; ///< What `DestroyThis` ends: the newest copy, once there is one.

    void Create(const std::string& layout) {
        target = engine::Instantiate(engine::Layout::Template(layout), parent.Get());
    }
    void DestroyThis() { engine::Destroy(target); }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("parent", parent)("target", target);
        f.Method("Create", this, &Instantiate::Create).Method("DestroyThis", this, &Instantiate::DestroyThis);
    }
};

static const engine::Registered<Instantiate> registeredInstantiate;
