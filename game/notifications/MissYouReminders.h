#pragma once

#include <string>
#include <vector>

/// Reminds players to come back, with a tip on each of the next days.
namespace MissYouReminders {

/// Text tags of the tips. The first nine are each sent on a day of their own. Any others are used for the reminders at
/// fixed hours, which live operations can switch on.
inline std::vector<std::string> tips = {"TipAbilities", "TipCoop", "TipCombo", "TipMerging"};

/// Can be called again without duplicating reminders.
void Schedule();

} // namespace MissYouReminders
