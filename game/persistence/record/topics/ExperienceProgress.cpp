/*
 * Turns sums taken from the player's cards into experience points and an upgrade modifier, which
 * the record holds. The level and the critical multiplier aren't stored: they are worked out on
 * each call from the points and from the thresholds and modifiers of the catalog. Loading the
 * catalog replaces just these inputs, so an upgrade modifier calculated earlier stays as it was
 * until it is calculated again.
 */
#include "game/persistence/record/topics/ExperienceProgress.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/core/bundles/AssetManager.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/ExperienceFields.h"

namespace {

/// The content of the catalog "experience".
struct UserExp {
    std::vector<int> expLevels;
    float expModifier = 0, critModifier = 0;
    void Describe(engine::Fields& f) {
        f("expLevels", expLevels)("expModifier", expModifier)("critModifier", critModifier);
    }
};

constexpr float defaultCriticalMultiplier = 1;

} // namespace

int ExperienceProgress::ExperiencePoints() const { return Info().experience.experiencePoints; }

void ExperienceProgress::SetExperiencePoints(int points) {
    Info().experience.experiencePoints = points;
    SaveLocally();
    UserData::OnExperienceChange(points);
}

void ExperienceProgress::CalculateExperiencePoints(int fromCards) {
    // An unchanged sum is skipped as well, which spares a save and an event.
    if (fromCards > 0 && fromCards != ExperiencePoints()) SetExperiencePoints(fromCards);
}

int ExperienceProgress::CurrentExperienceLevel() const {
    // Finds the first threshold above the points, whose index equals the level. With the default
    // thresholds, 70 points pass 0, 20 and 70, which gives level 3. The thresholds must be in
    // ascending order. Negative points would give 0, so the result is raised to 1.
    const auto next = std::upper_bound(ExperienceLevels.begin(), ExperienceLevels.end(), ExperiencePoints());
    return std::max(1, static_cast<int>(next - ExperienceLevels.begin()));
}

float ExperienceProgress::CurrentCriticalMultiplier() const {
    return defaultCriticalMultiplier + CriticalModifier * static_cast<float>(ExperiencePoints());
}

int ExperienceProgress::CurrentCriticalMultiplierDisplay() const {
    // The cast drops decimals: a multiplier of 1.239 is shown as 123.
    return static_cast<int>(CurrentCriticalMultiplier() * 100);
}

float ExperienceProgress::UpgradeModifier() const { return Info().experience.upgradeModifier; }

void ExperienceProgress::CalculateUpgradeModifier(int totalLevels) {
    // This value follows from the cards, so it needs no save of its own.
    Info().experience.upgradeModifier = 1 + ExperienceModifier * static_cast<float>(totalLevels);
    UserData::OnUpgradeModifierChanged(Info().experience.upgradeModifier);
}

void ExperienceProgress::LoadExperienceThresholds() {
    const auto text = AssetManager::LoadExpData();
    if (!text) {
        engine::Log::Warning("Could not load Experience thresholds - Can't read file! Using defaults ({})",
                             fmt::join(ExperienceLevels, ","));
        return;
    }
    // Parsing fills a separate object, so a catalog that fails halfway leaves the thresholds and
    // modifiers in use untouched.
    UserExp catalog;
    try {
        engine::FromJson(*text, catalog);
    } catch (...) { // a faulty catalog must not keep the player from loading
        engine::Log::CurrentException("The experience catalog");
        return;
    }
    if (!catalog.expLevels.empty()) ExperienceLevels = catalog.expLevels;
    ExperienceModifier = catalog.expModifier;
    CriticalModifier = catalog.critModifier;
}
