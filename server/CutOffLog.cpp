/*
 * Spends one unit of an allowance per line. While that is overdrawn, it only counts the reports,
 * for the next line to mention.
 */
#include "server/CutOffLog.h"

#include <fmt/format.h>
#include <utility>

namespace server {

void CutOffLog::Report(std::string_view who, std::string_view why, double now) {
    const std::lock_guard lock(mutex);
    if (lines.IsOverdrawn(now)) {
        ++leftOut;
        return;
    }
    lines.Spend(1, now);
    const int before = std::exchange(leftOut, 0);
    write(fmt::format("Cut off {}: {}{}", who, why, before > 0 ? fmt::format(" (and {} more before)", before) : ""));
}

} // namespace server
