#pragma once

#include "game/battle/looks/units/UnitFrame.h"

#include <vector>

namespace engine {
class SpriteRenderer;
}

namespace TDCore {

/// The frame of a tower, in the colours of its card.
class TowerFrame : public UnitFrame {
public:
    std::vector<engine::Ref<engine::SpriteRenderer>> frameBaseImages; ///< Painted in the base colour.

    void InitFrame(Unit& unit) override;
    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
