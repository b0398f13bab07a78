#pragma once

#include "game/battle/looks/StateVisuals.h"

namespace TDCore {

/// Signs on a tower, which are shown and hidden by type. `SwapLoop` follows the tower's drag hint automatically.
class PerkVisuals : public engine::Component {
public:
    enum class Type { Generic, SwapLoop };

    void EnableVisual(Type type) const { assignedVisuals.SetVisualActive(type, true); }
    void DisableVisual(Type type) const { assignedVisuals.SetVisualActive(type, false); }

    void OnCreate() override;
    void Describe(engine::Fields& f) override;

private:
    DynamicVisuals<Type> assignedVisuals;
};

} // namespace TDCore
