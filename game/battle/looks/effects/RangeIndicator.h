#pragma once

#include "engine/world/LineRenderer.h"

namespace TDCore {

class Unit;

/// A ring around a unit, or the arc of it that the unit sees.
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
