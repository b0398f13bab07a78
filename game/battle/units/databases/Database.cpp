/*
 * Holds the parts of the databases that don't depend on the record's type: the scene for
 * templates, copies of layouts, and components described by records. Templates are built in one
 * pass, as a component is added to its object while the JSON is being read.
 */
#include "game/battle/units/databases/Database.h"

#include "engine/scene/Layout.h"

namespace TDCore {

engine::Scene& TemplateScene() {
    // The scene is never deleted, so databases can keep plain pointers to templates.
    static auto* scene = new engine::Scene("Battle templates", false);
    return *scene;
}

engine::SceneObject* CopyOfLayout(const std::string& layout) {
    return engine::ObjectFactory::Copy(engine::Layout::Template(layout), TemplateScene(), nullptr);
}

engine::Component* AttachDescribed(engine::SceneObject& object, engine::Fields& f, const char* classKey) {
    std::string name;
    f(classKey, name);
    const engine::ComponentType* type = engine::ComponentType::Find(name);
    if (type == nullptr) {
        engine::Log::Warning("{}: unknown component {}", object.name, name);
        return nullptr;
    }
    engine::Component* component = engine::ObjectFactory::Add(object, *type);
    component->Describe(f);
    return component;
}

namespace {

struct Attached {
    engine::SceneObject* object;
    const char* classKey;
    // Reading an element attaches a component as a side effect. The list itself is dropped
    // afterwards.
    void Describe(engine::Fields& f) { AttachDescribed(*object, f, classKey); }
};

/// A list whose new elements know the object to which they belong.
struct AttachedList : std::vector<Attached> {
    explicit AttachedList(Attached prototype) : prototype(prototype) {}
    // Hides the vector's resize, which would need a default element without an object. Each new
    // element starts as a copy of the prototype, so Describe knows where to attach.
    void resize(std::size_t size) { std::vector<Attached>::resize(size, prototype); }
    Attached prototype;
};

} // namespace

void AttachAllDescribed(engine::SceneObject& object, engine::Fields& f, const char* list, const char* classKey) {
    AttachedList attached({&object, classKey});
    f(list, attached);
}

} // namespace TDCore
