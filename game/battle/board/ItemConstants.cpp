#include "game/battle/board/ItemConstants.h"

#include "engine/core/Fields.h"
#include "engine/scene/Layout.h"

const engine::SceneObject* ItemConstants::GetCreepDeathEffect(TDCore::TowerElement element) {
    const std::string layout = "Prefabs/CreepDeath/CreepDeath_" +
                               std::string(element == TDCore::TowerElement::None ? "Colored" : engine::NameOf(element));
    return engine::Layout::Exists(layout) ? &engine::Layout::Template(layout) : nullptr;
}
