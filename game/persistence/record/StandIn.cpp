/*
 * Defines the record's instance reference, and answers 0 for the arena and 1 for the multiplier.
 */
#include "game/persistence/record/UserData.h"
engine::Ref<UserData> UserData::Instance;
int TrophyProgress::Arena() const { return 0; }
float ExperienceProgress::CurrentCriticalMultiplier() const { return 1; }
