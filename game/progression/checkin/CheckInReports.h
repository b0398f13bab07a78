#pragma once

/// Reports events of the daily check-in to analytics.
namespace Report {

/// Reports that the check-in was opened. `day` is the next one to claim, starting at 0.
void CheckInOpened(int day);

} // namespace Report
