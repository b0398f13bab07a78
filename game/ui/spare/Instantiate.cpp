#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

/// Lets a button create an object from a layout, or destroy one: `on.click="Instantiate.Create(ui/Badge)"`.
class Instantiate : public engine::Component {
public:
    /// Parent of the created objects. If null, they become roots of the scene.
    engine::Ref<engine::SceneObject> parent;
    engine::Ref<engine::SceneObject> target; ///< What `DestroyThis` destroys. `Create` sets it to the new object.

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
