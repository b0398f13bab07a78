#include "game/battle/units/databases/Database.h"

namespace TDCore {

engine::Scene& TemplateScene() {
    static auto* scene = new engine::Scene("Battle templates", false);
    return *scene;
}

engine::Component* AttachDescribed(engine::SceneObject& object, engine::Fields& f, const char* classKey,
                                   const char* defaultClass) {
    std::string name = defaultClass != nullptr ? defaultClass : "";
    f(classKey, name);
    const engine::ComponentType* type = engine::ComponentType::Find(name);
    if (type == nullptr) {
        engine::Log::Warning("{} wants a {}, which doesn't exist", object.name, name);
        return nullptr;
    }
    engine::Component* component = engine::ObjectMaker::Add(object, *type);
    component->Describe(f);
    return component;
}

} // namespace TDCore
