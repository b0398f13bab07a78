/*
 * Picks the remains of a killed creep by using the element as an index into a table of layouts.
 */
#include "game/battle/board/ItemConstants.h"

#include "engine/scene/Layout.h"

const engine::SceneObject* ItemConstants::GetCreepDeathEffect(TDCore::TowerElement element) {
    // In the order of `TowerElement`.
    static const engine::TemplateName layouts[] = {
        {"Prefabs/CreepDeath/CreepDeath_Colored"}, {"Prefabs/CreepDeath/CreepDeath_Electric"},
        {"Prefabs/CreepDeath/CreepDeath_Fire"},    {"Prefabs/CreepDeath/CreepDeath_Ice"},
        {"Prefabs/CreepDeath/CreepDeath_Poison"},  {"Prefabs/CreepDeath/CreepDeath_Water"}};
    // An element outside the six entries would read past the table.
    const engine::TemplateName& layout = layouts[static_cast<std::size_t>(element)];
    return layout ? &*layout : nullptr;
}
