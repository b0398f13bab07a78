#pragma once

#include <string>

/// Shows testers which events and sales are running now, and the next sale.
class LiveOpsDebugOverlay {
public:
    inline static bool ShowDebugOverlay = false;

    static std::string OverlayText();
    /// Returns a table of the coming days, and also writes it to the log and the clipboard.
    static std::string ExportSchedule(int days);
};
