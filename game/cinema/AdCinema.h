#pragma once

#include "engine/core/Event.h"
#include "game/cinema/AdCinemaCatalog.h"
#include "game/economy/Price.h"

/// The cinema: nine curtains, each opened by an ad. Behind them lie prizes and three strikes, in the order of a path.
/// The third strike ends it; until then gems open all that are left. A player who has finished gets a new path a day.
class AdCinema {
public:
    static constexpr int heartCount = 3;
    static constexpr int freeSlot = CinemaPath::length / 2; ///< On a player's first path.

    /// Slots have changed, or there is a new path.
    static engine::Event<> onEntriesUpdated;

    // ------------------------------------------------ the path

    /// Whether the menu offers the cinema.
    static bool AdCinemaVisible();
    static CinemaTheme CurrentTheme();
    /// Nine, or none before the first path.
    static const std::vector<CinemaEntry>& UserEntries();
    /// None before the first, and when it has left the catalog.
    static const CinemaPath* CurrentPath();

    /// How many of its entries are revealed.
    static int GetCurrentPathIndex();
    static int GetRemainingHearts();
    /// Prizes that wait for their tap.
    static int ClaimableCount();
    /// No further curtain can be opened.
    static bool ProgressOver();
    static bool IsPathFinished() { return ProgressOver() && ClaimableCount() == 0; }

    /// Begins a new path if the player is due one.
    static void CheckForNewPath();
    static engine::DateTime NextReset();
    static void SetPath(int uid, CinemaTheme theme);

    // ------------------------------------------------ curtains

    static bool CanUnlock(int slot);
    static bool IsFree(int slot);

    /// Names a slot of the path of this moment, for the time that its ad takes.
    struct Ticket {
        int slot = 0, pathUid = 0, pathsRemaining = 0;
        std::int64_t grantedAt = 0;
        bool operator==(const Ticket&) const = default;
    };
    static Ticket TicketFor(int slot);
    /// Opens its curtain on the path's next entry. Refuses when the slot is open or the path is another by now.
    static bool UnlockEntry(const Ticket& ticket);

    /// Gives the prize. Refuses unless it is open and waits.
    static bool ClaimEntry(int slot);

    static Price RevealPrice();
    /// Opens all curtains for gems; the strikes among them cost no heart.
    static bool BuyReveal();

private:
    /// Once the time has come, this also gives the player his new paths.
    static bool CanGenerateNewPath();
    static void RevealRemainingItems(bool makeClaimable);
    static void Changed();
};
