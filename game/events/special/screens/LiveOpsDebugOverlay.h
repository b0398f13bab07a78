#pragma once

#include <string>

/// Tells testers which events and sales are running, and which will.
class LiveOpsDebugOverlay {
public:
    inline static bool ShowDebugOverlay = false;

    static std::string OverlayText();
    /// A table of the coming days. It also goes to the log and to the clipboard.
    static std::string ExportSchedule(int days);
};
