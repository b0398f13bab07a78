#pragma once

/// Values that result from the levels of the player's cards.
struct ExperienceFields {
    int experiencePoints = 0;
    float upgradeModifier = 0;
};
