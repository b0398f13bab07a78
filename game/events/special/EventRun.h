#pragma once

#include "game/economy/Price.h"
#include "game/events/special/SpecialEventInfo.h"
#include "game/goods/Goods.h"
#include "game/persistence/record/fields/SpecialEventRecords.h"

#include <optional>

enum class SpecialEventLockState { Unlocked, LowArena, NoEntries, HasntStarted, AlreadyPassed };

/// The rules of the player's run through one event. It keeps nothing but the event: the run is in his record. Each
/// action tests again whether it is allowed, so a second tap, or a popup that has stood open for a day, does no harm.
class EventRun {
public:
    enum class Purchase { Done, Refused, Unaffordable };

    EventRun() = default;
    explicit EventRun(SpecialEventInfo event) : info(std::move(event)) {}

    const SpecialEventInfo& Info() const { return info; }
    EventID Type() const { return info.eventTypeID; }

    // ------------------------------------------------ entering
    SpecialEventLockState GetLockState() const;
    bool IsLocked() const { return GetLockState() != SpecialEventLockState::Unlocked; }
    /// Tickets go before gems.
    Price EntryPrice() const;
    Purchase Enter() const;

    // ------------------------------------------------ where it stands
    /// The player has a run in this very edition.
    bool Exists() const { return Progress() != nullptr; }
    /// None without one.
    const UserSpecialEventsData* Progress() const;
    int Wins() const { return Exists() ? Progress()->totalWin : 0; }
    bool IsFinished() const;
    bool IsWon() const { return Exists() && Wins() >= Progress()->maxWins; }

    // ------------------------------------------------ its cards
    /// Empty while there is no deck to play with, as before a draft.
    std::vector<RosterCard> Roster() const;
    /// Deals the preset of this number. Any other number draws one, and not that which he has.
    void PlayEventWithPresetRoster(int index = -1) const;
    bool SwapCard(int cardId, int slot) const;
    /// Hands deck and numbers to the next match. False when no match may be played now.
    bool SetUpMatch() const;

    // ------------------------------------------------ rewards
    /// The first is that of one win.
    std::vector<RewardLine> Road() const;
    /// The last win's reward wasn't taken yet. Until it is, the run neither goes on nor ends.
    bool IsRewardWaiting() const;
    bool ClaimWaitingReward() const;
    /// What closing the run would pay, in an event that pays at the end.
    std::optional<RewardLine> EndReward() const;

    // ------------------------------------------------ its end
    bool CanRetry() const;
    Purchase Retry() const;
    bool CanRetire() const;
    bool Retire() const;
    /// Pays the end reward and removes the finished run. A claim that is refused leaves it open.
    bool Close() const;

private:
    SpecialEventInfo info;
};
