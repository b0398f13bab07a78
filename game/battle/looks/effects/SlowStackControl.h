#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// A mark on a slowed unit. Up to three of them are shown side by side.
class SlowStackControl : public engine::Component {
public:
    static constexpr int places = 3;
    int stackIndex = 0;
    float spacing = 0.2f;

    void SetStackIndex(int index);
    /// Moves the mark to the first position that no other mark on the unit has, if there is one.
    void TakeFreePlace(const engine::SceneObject& unit);

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
