/*
 * Turns a counter into whole percent.
 */
#include "game/achievements/NbAchievement.h"

#include "engine/core/Log.h"

#include <algorithm>
#include <cmath>

int NbAchievement::GetProgress() const {
    if (denominator == 0) {
        engine::Log::Error("Why is the denominator for {} 0?", CanonicalName);
        return 0;
    }
    // Calculated in float, because the product could overflow an int. 2 of 3 gives 66.
    const float percent = std::floor(static_cast<float>(getNumerator()) * 100 / static_cast<float>(denominator));
    // Converting a float outside int's range would be undefined.
    return static_cast<int>(std::clamp(percent, -1e9f, 1e9f));
}

std::string NbAchievement::ToString() const {
    return fmt::format("{} with ID ({}) has progress {}%", CanonicalName, ID, GetProgress());
}
