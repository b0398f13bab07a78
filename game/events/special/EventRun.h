#pragma once

#include "game/economy/Price.h"
#include "game/events/special/SpecialEventInfo.h"
#include "game/goods/Goods.h"
#include "game/persistence/record/fields/SpecialEventRecords.h"

#include <optional>

enum class SpecialEventLockState { Unlocked, LowArena, NoEntries, HasntStarted, AlreadyPassed };

/// The rules of a player's run through an event. An `EventRun` stores only the event; the run itself is in the player's
/// record. Purchases and claims check again whether they are allowed, so a second tap is harmless, and so is a popup
/// that has been open for a day.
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
    /// Returns the price in tickets if the event takes them and the player has enough, and otherwise in gems. Some
    /// entries are free.
    Price EntryPrice() const;
    Purchase Enter() const;

    // ------------------------------------------------ progress
    /// Returns whether the player has a run in exactly this edition.
    bool Exists() const { return Progress() != nullptr; }
    /// Returns the player's run in this edition, or nullptr if there is none.
    const UserSpecialEventsData* Progress() const;
    int Wins() const { return Exists() ? Progress()->totalWin : 0; }
    bool IsFinished() const;
    bool IsWon() const { return Exists() && Wins() >= Progress()->maxWins; }

    // ------------------------------------------------ the deck
    /// Returns nothing while the run has no deck, such as before a draft.
    std::vector<RosterCard> Roster() const;
    /// Deals the run's deck. If no preset has this index, uses a random one, if possible not the current deck.
    void PlayEventWithPresetRoster(int index = -1) const;
    bool SwapCard(int cardId, int slot) const;
    /// Returns false if no match is allowed now.
    bool SetUpMatch() const;

    // ------------------------------------------------ rewards
    /// Returns the rewards in order, starting with the reward for one win.
    std::vector<RewardLine> Road() const;
    /// Returns whether the event pays for each win and the last win's reward hasn't been claimed yet. The player must
    /// claim it before the next match.
    bool IsRewardWaiting() const;
    bool ClaimWaitingReward() const;
    /// Returns the reward for closing the run now, if the event pays at the end.
    std::optional<RewardLine> EndReward() const;

    // ------------------------------------------------ continuing or ending the run
    bool CanRetry() const;
    Purchase Retry() const;
    bool CanRetire() const;
    bool Retire() const;
    /// Pays the final reward and removes the finished run. If the reward can't be given, the run stays open.
    bool Close() const;

private:
    SpecialEventInfo info;
};
