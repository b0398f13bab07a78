#pragma once

/// What this run has already shown or must still show, so that nothing pops up twice. Nothing of it is stored.
class Session {
public:
    inline static bool IsNewSession = true;         ///< Until the first match.
    inline static bool IsFirstSessionToday = false; ///< The same, on the first start of a day.
    inline static bool OfferedNewSale = false;
    inline static bool SurfacedPointEvent = false;
    inline static bool SurfacedCustomPopup = false;

    /// Watches the scenes: leaving the first visit to the menu ends the new session.
    static void Begin();
    /// Everything may show again, as after a start: somebody else plays on from here.
    static void ForceNewSession();
};
