#pragma once

#include "game/core/singletons/SceneSingleton.h"

namespace TDCore {

class RangeIndicator;
class Unit;

/// The unit that the player has selected, with a ring around it and a mark on its node. If the scene has no such
/// component, nothing can be selected.
class SelectControl : public SceneSingleton<SelectControl> {
public:
    static void SelectUnit(Unit& unit);
    static Unit* GetSelectedUnit() { return Available() ? Instance()->selectedUnit.Get() : nullptr; }
    static void ClearUnit();
    static void ClearNode();
    static void ClearAll();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<RangeIndicator> rangeIndicator;
    engine::Ref<engine::SceneObject> nodeIndicator;
    engine::Ref<Unit> selectedUnit;
};

} // namespace TDCore
