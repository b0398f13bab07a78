#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// A mark on a slowed unit. Up to three of them stand side by side, each in a place of its own.
class SlowStackControl : public engine::Component {
public:
    static constexpr int places = 3;
    int stackIndex = 0;
    float spacing = 0.2f;

    void SetStackIndex(int index);
    /// Takes the first place that no other mark on the unit has. Keeps its own when all are taken.
    void TakeFreePlace(const engine::SceneObject& unit);

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
