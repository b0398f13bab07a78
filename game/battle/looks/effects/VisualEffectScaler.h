#pragma once

#include "engine/scene/Component.h"

#include <map>
#include <string>

namespace TDCore {

class Unit;

/// Sizes the sign of a status effect to the creep that wears it.
class VisualEffectScaler : public engine::Component {
public:
    float baseCreepScale = 1, bossCreepScale = 1.5f;
    std::map<std::string, float> scaleByName; ///< For kinds that neither fits.

    void ApplyScale(const Unit& unit) const;

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
