#pragma once

#include "engine/world/LineRenderer.h"

namespace TDCore {

class Unit;

/// Draws a ring around a unit, or only the arc in which the unit can see.
class RangeIndicator : public engine::LineRenderer {
public:
    static constexpr float radius = 0.5f;
    int maxSegmentCount = 50;

    void Show(Unit& unit);
    void Hide() { object->SetActive(false); }

    void OnUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    void CreatePoints();

    engine::Ref<Unit> activeUnit;
};

} // namespace TDCore
