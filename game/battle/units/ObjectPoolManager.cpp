#include "game/battle/units/ObjectPoolManager.h"

#include "engine/scene/Component.h"

#include <unordered_map>

using engine::SceneObject;

static std::unordered_map<const SceneObject*, std::vector<engine::Ref<SceneObject>>> idle;
static std::unordered_map<const SceneObject*, const SceneObject*> templateOf;

SceneObject* ObjectPoolManager::Spawn(const SceneObject& obj, const glm::vec3& position, const glm::quat& rotation, float) {
    auto& spare = idle[&obj];
    SceneObject* object = nullptr;
    if (!spare.empty()) {
        object = spare.back().Get();
        spare.pop_back();
    }
    if (object == nullptr) {
        object = engine::InstantiateInactive(obj);
        templateOf[object] = &obj;
    }
    object->transform.SetPosition(position);
    object->transform.SetRotation(rotation);
    object->SetActive(true);
    return object;
}
void ObjectPoolManager::Unspawn(SceneObject* object) {
    if (object == nullptr || !object->IsActiveSelf()) return;
    const auto found = templateOf.find(object);
    if (found == templateOf.end()) return engine::Destroy(object);
    object->SetActive(false);
    idle[found->second].push_back(object);
}
