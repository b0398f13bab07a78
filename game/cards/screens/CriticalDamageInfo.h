#pragma once

#include "engine/scene/Component.h"

/// Explains the player's critical damage, and how it grows. Also the attack level and the experience level, which are
/// 1 for everybody in a match, so that only testers are shown them.
class CriticalDamageInfo : public engine::Component {
public:
    void ShowCriticalMultiplierInfoWindow();
    static void ShowDamageLevelInfoWindow();
    static void ShowExperienceLevelInfoWindow();
    /// Each card of the deck: in red where it is below the deck's average level.
    static void EnableLoadoutBreakdown();
    /// Leaves the popup alone if it shows something else by now.
    static void DisableLoadoutBreakdown();

    void Describe(engine::Fields& f) override;
};
