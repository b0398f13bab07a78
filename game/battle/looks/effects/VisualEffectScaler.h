#pragma once

#include "engine/scene/Component.h"

#include <map>
#include <string>

namespace TDCore {

class Unit;

/// Scales the sign of a status effect to fit the unit that has it.
class VisualEffectScaler : public engine::Component {
public:
    float baseCreepScale = 1, bossCreepScale = 1.5f;
    std::map<std::string, float> scaleByName; ///< By name, for kinds of creep that need another scale.

    void ApplyScale(const Unit& unit) const;

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
