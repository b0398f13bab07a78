#pragma once

#include "engine/core/Event.h"
#include "game/cinema/AdCinemaCatalog.h"
#include "game/economy/Price.h"

/// The cinema: nine curtains, which players open by watching ads. Behind them are prizes and three strikes. A "path"
/// from the catalog decides in which order they appear. The third strike ends the path; until then, the player can open
/// all remaining curtains for gems. `CheckForNewPath` starts the next path.
class AdCinema {
public:
    static constexpr int heartCount = 3;
    static constexpr int freeSlot = CinemaPath::length / 2; ///< Opens without an ad on a player's first path.

    /// Raised when slots have changed or a new path has begun.
    static engine::Event<> onEntriesUpdated;

    // ------------------------------------------------ the path

    /// Returns whether the player can visit the cinema.
    static bool AdCinemaVisible();
    static CinemaTheme CurrentTheme();
    /// Returns nine entries, or nothing before the player's first path.
    static const std::vector<CinemaEntry>& UserEntries();
    /// Returns nullptr before the first path, and if the path is no longer in the catalog.
    static const CinemaPath* CurrentPath();

    /// Returns how many of the path's entries have been revealed, or -1 without a player's record.
    static int GetCurrentPathIndex();
    static int GetRemainingHearts();
    /// Returns the number of prizes that the player can claim.
    static int ClaimableCount();
    /// Returns whether no more curtains can be opened.
    static bool ProgressOver();
    static bool IsPathFinished() { return ProgressOver() && ClaimableCount() == 0; }

    /// Starts a new path if the player is due one.
    static void CheckForNewPath();
    static engine::DateTime NextReset();
    static void SetPath(int uid, CinemaTheme theme);

    // ------------------------------------------------ curtains

    static bool CanUnlock(int slot);
    static bool IsFree(int slot);

    /// Identifies a slot and its path, which can change while an ad is playing.
    struct Ticket {
        int slot = 0, pathUid = 0, pathsRemaining = 0;
        std::int64_t grantedAt = 0;
        bool operator==(const Ticket&) const = default;
    };
    static Ticket TicketFor(int slot);
    /// Opens the slot's curtain and reveals the path's next entry. Returns false if the slot can't be opened or the
    /// path has changed in the meantime.
    static bool UnlockEntry(const Ticket& ticket);

    /// Gives the player the prize, or takes a heart for a strike. Returns false unless the entry is open and unclaimed.
    static bool ClaimEntry(int slot);

    static Price RevealPrice();
    /// Opens all remaining curtains for gems. Strikes behind them cost no heart.
    static bool BuyReveal();

private:
    /// Returns whether the player may start a new path. If they have none left and the next reset is due, grants them
    /// new ones.
    static bool CanGenerateNewPath();
    static void RevealRemainingItems(bool makeClaimable);
    static void Changed();
};
