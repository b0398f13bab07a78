/*
 * Decides what the player may do with a run through one event, and carries it out on the player's
 * record. Enter takes the payment, opens the run and deals its deck, and SetUpMatch hands that
 * deck to the next match. Rewards are claimed after single wins or once through Close, which then
 * removes the run. These steps depend on Progress, which accepts a stored run only if it belongs
 * to this edition of the event.
 */
#include "game/events/special/EventRun.h"

#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/NbRandom.h"
#include "game/events/special/EventRoster.h"
#include "game/events/special/SpecialEventCatalogs.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/reports/PlayerEvent.h"

static UserData& Entrant() { return *UserData::Instance(); }

// ---------------------------------------------------------------- entering

SpecialEventLockState EventRun::GetLockState() const {
    using enum SpecialEventLockState;
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    // A player with a run in this edition passes this check even after using the last entry, but
    // the arena and the dates can still lock the run.
    if (!info.EntriesRemaining() && !Exists()) return NoEntries;
    if (Entrant().Arena() < info.arenaUnlock) return LowArena;
    if (info.IsActive(now)) return Unlocked;
    return now < info.startTime ? HasntStarted : AlreadyPassed;
}

Price EventRun::EntryPrice() const {
    if (info.IsFree()) return Price::Free();
    const Price tickets = Price::Tickets(info.eventCostTickets);
    // Gems are also the answer when the player can afford neither, so Enter then reports the gem
    // price as the one that was missed.
    return info.allowUseTickets && !tickets.IsUnaffordable() ? tickets : Price::Gems(info.eventCostGems);
}

EventRun::Purchase EventRun::Enter() const {
    if (IsLocked() || Entrant().HasStartedEvent(Type())) return Purchase::Refused;
    // Kept for the report at the end: once the tickets are spent, a second call could find too few
    // left and name gems instead.
    const Price price = EntryPrice();
    if (!Pay(price)) {
        PlayerEvent::StartSpecialEventPinch(Type(), price.amount);
        return Purchase::Unaffordable;
    }
    // Must come before the deal, which stores a deck only if Exists() finds the run.
    Entrant().OnNewSpecialEventStarted(
        {Type(), info.uniqueID, info.maxWins, info.maxLoses, info.totalMatches, info.eventGraphicIndex});
    PlayEventWithPresetRoster();
    PlayerEvent::StartSpecialEvent(Type(), price.kind == Price::Kind::Gems ? price.amount : 0,
                                   price.kind == Price::Kind::Tickets ? price.amount : 0);
    return Purchase::Done;
}

// ---------------------------------------------------------------- progress

const UserSpecialEventsData* EventRun::Progress() const {
    const UserSpecialEventsData* progress = Entrant().SpecialEvent(Type());
    // The record is looked up by type, so it may hold a run from another edition. The differing id
    // makes that count as no run.
    return progress != nullptr && progress->lastUniqueID == info.uniqueID ? progress : nullptr;
}

bool EventRun::IsFinished() const { return Exists() && Entrant().HasFinishedEvent(Type()); }

// ---------------------------------------------------------------- the deck

std::vector<RosterCard> EventRun::Roster() const {
    // Callers take an empty result to mean that there is no usable deck. A stored deck with a
    // repeated or unknown card gives the same result.
    if (!Exists()) return {};
    std::vector<int> ids;
    for (const RosterCard& card : Progress()->playerRosterAndLevel) ids.push_back(card.card);
    return EventRoster::IsDeck(ids) ? Progress()->playerRosterAndLevel : std::vector<RosterCard>();
}

void EventRun::PlayEventWithPresetRoster(int index) const {
    const int presets = static_cast<int>(info.eventRosters.size());
    if (presets > 0 && (index < 0 || index >= presets)) {
        index = NbRandom::Range(0, presets);
        // A step smaller than the number of presets can't lead back to the same index. With 3
        // presets and index 2, a step of 1 gives 0 and a step of 2 gives 1.
        if (presets > 1 && EventRoster::Deal(info, index).cards == Roster())
            index = (index + NbRandom::Range(1, presets)) % presets;
    }
    // An incomplete deal leaves the stored deck as it was. Entering an event that deals no cards
    // therefore gives a run with an empty roster.
    EventRoster dealt = EventRoster::Deal(info, index);
    if (Exists() && dealt.cards.size() == MatchSide::deckSize)
        Entrant().SetSpecialEventPlayerRoster(Type(), std::move(dealt.cards), std::move(dealt.featured));
}

bool EventRun::SwapCard(int cardId, int slot) const {
    std::vector<RosterCard> roster = Roster();
    const auto choices = EventRoster::Choices(info);
    const auto card = std::ranges::find(choices, cardId, &PlayerInfoStatic::id);
    // The order matters: the slot must be known to be in range before its card is read. Refusing a
    // card that is already in the deck keeps the cards different, without which Roster() would
    // return nothing.
    if (!info.useEventRoster || card == choices.end() || slot < 0 || slot >= std::ssize(roster) ||
        EventRoster::IsPlayerEventLocked(info, roster[slot].card) ||
        std::ranges::count(roster, cardId, &RosterCard::card) > 0)
        return false;
    roster[slot] = EventRoster::AsDealt(info, **card);
    Entrant().SetSpecialEventPlayerRoster(Type(), std::move(roster));
    return true;
}

bool EventRun::SetUpMatch() const {
    // A waiting reward blocks the match because IsRewardWaiting looks only at the current number
    // of wins. With the reward for win 3 unclaimed, a fourth win would put it out of reach.
    if (Roster().empty() || IsLocked() || IsFinished() || IsRewardWaiting()) return false;
    std::vector<MatchCard> deck;
    for (const RosterCard& card : Roster()) deck.push_back({.id = card.card, .level = card.level});
    GameController::MatchupsLocked = false;
    GameController::SetDeck(true, std::move(deck));
    MatchSetup::SetEventOverrides(info.critOverride, info.startingResources);
    return true;
}

// ---------------------------------------------------------------- rewards

std::vector<RewardLine> EventRun::Road() const {
    std::vector<RewardLine> road;
    for (RewardLine reward : EventRewardCatalogArray::Current().RoadOf(Type())) {
        if (info.collectRewardsEachMatch) reward.rewardArena = Entrant().Arena();
        road.push_back(std::move(reward));
    }
    // Only ever shortens the road: 12 rewards and 7 possible wins leave 7. An existing run uses
    // the limit in its own record, as IsWon does.
    road.resize(std::min<std::ptrdiff_t>(std::ssize(road), Exists() ? std::max(Progress()->maxWins, 0) : info.maxWins));
    return road;
}

bool EventRun::IsRewardWaiting() const {
    // The upper limit on wins also keeps the index in ClaimWaitingReward within the road.
    return info.collectRewardsEachMatch && Wins() > 0 && Wins() <= std::ssize(Road()) &&
           !Entrant().HasReceivedSpecialEventReward(Type(), Wins());
}

bool EventRun::ClaimWaitingReward() const {
    return IsRewardWaiting() && Entrant().RequestEventReward(Type(), Road().at(Wins() - 1), Wins());
}

std::optional<RewardLine> EventRun::EndReward() const {
    const std::vector<RewardLine> road = Road();
    if (!Exists() || info.collectRewardsEachMatch || road.empty() ||
        Entrant().HasReceivedSpecialEventReward(Type(), Wins()))
        return std::nullopt;
    // A run without wins still gets the first reward, and wins beyond the road get the last one.
    // The check for an empty road must come first, since the clamp needs an upper bound of at
    // least 1.
    return road[std::clamp<int>(Wins(), 1, std::ssize(road)) - 1];
}

// ---------------------------------------------------------------- continuing or ending the run

bool EventRun::CanRetry() const {
    return IsFinished() && !IsWon() && !IsLocked() && info.allowRetryEvent && info.RetriesRemaining();
}

EventRun::Purchase EventRun::Retry() const {
    if (!CanRetry()) return Purchase::Refused;
    if (!Pay(Price::Gems(info.retryEventCostGems))) {
        PlayerEvent::RetrySpecialEventPinch(Type(), info.retryEventCostGems);
        return Purchase::Unaffordable;
    }
    PlayerEvent::RetrySpecialEvent(Type(), info.retryEventCostGems);
    Entrant().RetrySpecialEvent(Type());
    return Purchase::Done;
}

bool EventRun::CanRetire() const {
    // With no entries left, retiring is refused if the event allows retries. It is also refused
    // before the run has a deck.
    return !Roster().empty() && !IsFinished() && (info.EntriesRemaining() || !info.allowRetryEvent);
}

bool EventRun::Retire() const {
    if (!CanRetire() || IsRewardWaiting()) return false;
    PlayerEvent::RetireFromSpecialEvent(Type());
    Entrant().RetireFromSpecialEvent(Type());
    return true;
}

bool EventRun::Close() const {
    if (!IsFinished() || IsRewardWaiting()) return false;
    // A reward that was already received makes EndReward empty, so a second attempt to close the
    // run finishes it without paying twice.
    if (const auto reward = EndReward(); reward && !Entrant().RequestEventReward(Type(), *reward, Wins())) return false;
    Entrant().FinishSpecialEvent(Type());
    return true;
}
