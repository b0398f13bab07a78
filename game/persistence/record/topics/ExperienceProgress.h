#pragma once

#include "game/persistence/record/RecordTopic.h"

#include <vector>

/// Experience comes from the levels of the player's cards, and makes critical hits stronger.
class ExperienceProgress : RecordTopic {
public:
    explicit ExperienceProgress(UserData& user) : RecordTopic(user) {}

    /// The bonus that is shown for each experience level.
    static constexpr int ExperienceBonus[] = {0, 5, 10, 13, 15, 17, 19, 20, 21, 22, 23, 24, 25};

    int ExperiencePoints() const;
    void SetExperiencePoints(int points);
    /// Sets the points to `fromCards`, the sum for the levels of all cards. If it is 0, the points don't change.
    void CalculateExperiencePoints(int fromCards);
    int CurrentExperienceLevel() const;

    float CurrentCriticalMultiplier() const;
    int CurrentCriticalMultiplierDisplay() const; ///< In percent.

    float UpgradeModifier() const;
    /// Calculates the modifier from the sum of the levels of all cards.
    void CalculateUpgradeModifier(int totalLevels);

    /// Reads the catalog. Called whenever content has been loaded.
    void LoadExperienceThresholds();

    std::vector<int> ExperienceLevels = {0,    20,   70,    170,   370,   770,   1770,
                                         3770, 8770, 18770, 48770, 88770, 168770}; ///< Points needed for each level.
    float ExperienceModifier = 0; ///< What a card level adds to the upgrade modifier.
    float CriticalModifier = 0;   ///< What an experience point adds to the critical multiplier.
};
