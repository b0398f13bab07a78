#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Component.h"

namespace TDCore {

class Unit;

/// The coloured tile around a unit, in the colours of its card.
class UnitFrame : public engine::Component {
public:
    engine::Color baseColour, highlightColour;

    /// The one of the two that reads better on the board.
    engine::Color DisplayColour() const;

    virtual void InitFrame(Unit&) {}
    virtual void Reset(Unit&) {}

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
