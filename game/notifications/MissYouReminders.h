#pragma once

#include <string>
#include <vector>

/// Reminders to come back: a tip on each of the next days.
namespace MissYouReminders {

/// Tags of the tips. The first nine go to a day each. Only further ones go to the reminders at fixed hours, which live
/// operations can switch on.
inline std::vector<std::string> tips = {"TipAbilities", "TipCoop", "TipCombo", "TipMerging"};

/// Replaces those that wait.
void Schedule();

} // namespace MissYouReminders
