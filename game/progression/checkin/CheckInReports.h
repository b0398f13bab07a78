#pragma once

/// What analytics hear of the daily check-in.
namespace Report {

/// The player looks at the gifts, and this day, from 0, is his next.
void CheckInOpened(int day);

} // namespace Report
