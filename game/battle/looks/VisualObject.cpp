/*
 * Takes an effect from the pool and tells the pool how long it lasts, where -1 stands for an
 * effect that its caller has to return.
 */
#include "game/battle/looks/VisualObject.h"

#include "engine/core/Fields.h"
#include "engine/drawing/Audience.h"
#include "game/battle/units/ObjectPoolManager.h"

namespace TDCore {

engine::SceneObject* VisualObject::Spawn(const glm::vec3& position, const glm::quat& rotation) const {
    if (!engine::Audience::IsThere() || !obj) return nullptr;
    return ObjectPoolManager::Spawn(*obj, position, rotation, autoDestroy ? duration : -1);
}

void VisualObject::Describe(engine::Fields& f) { f("obj", obj)("autoDestroy", autoDestroy)("duration", duration); }

} // namespace TDCore
