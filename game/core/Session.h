#pragma once

/// Facts about this session, such as what the game has already shown. None of this is saved.
class Session {
public:
    inline static bool IsNewSession = true;         ///< True until the player first leaves the menu.
    inline static bool IsFirstSessionToday = false; ///< Like `IsNewSession`, but once a day, for returning players.
    inline static bool OfferedNewSale = false;
    inline static bool SurfacedPointEvent = false;
    inline static bool SurfacedCustomPopup = false;

    /// Starts watching scene changes, to notice when the player first leaves the menu.
    static void Begin();
    /// Resets everything to the state after a start. Call this when the player's data has been deleted.
    static void ForceNewSession();
};
