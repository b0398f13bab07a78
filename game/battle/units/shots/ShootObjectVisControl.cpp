#include "game/battle/units/shots/ShootObjectVisControl.h"

#include "engine/core/Fields.h"

namespace TDCore {
void ShootObjectVisControl::InitVis(Unit*, float, engine::SceneObject*, const std::optional<engine::Color>&) {}
void ShootObjectVisControl::UpdateVis(float) {}
bool ShootObjectVisControl::Hit(const glm::vec3&, bool) { return false; }
void ShootObjectVisControl::Describe(engine::Fields&) {}
} // namespace TDCore
