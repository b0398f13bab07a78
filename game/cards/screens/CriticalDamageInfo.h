#pragma once

#include "engine/scene/Component.h"

/// Explains the player's critical damage and how to increase it. For testers, it also explains the attack level and the
/// experience level.
class CriticalDamageInfo : public engine::Component {
public:
    void ShowCriticalMultiplierInfoWindow();
    static void ShowDamageLevelInfoWindow();
    static void ShowExperienceLevelInfoWindow();
    /// Lists the cards of the deck. Cards below the deck's level are red.
    static void EnableLoadoutBreakdown();
    /// Does nothing if the popup already shows something else.
    static void DisableLoadoutBreakdown();

    void Describe(engine::Fields& f) override;
};
