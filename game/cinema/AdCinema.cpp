/*
 * Runs the cinema on the fields in the player's record. `CheckForNewPath` draws a path and hides
 * all slots; each opened curtain then receives the path's next entry, so the path fixes the order
 * of prizes and the player's choice of curtain doesn't affect it. Prizes wait in their slot until
 * `ClaimEntry`, while strikes are claimed as soon as they appear. Opening, claiming and buying end
 * by saving the record and raising `onEntriesUpdated`.
 */
#include "game/cinema/AdCinema.h"

#include "game/cinema/CinemaPrize.h"
#include "game/cinema/CinemaReports.h"
#include "game/conditions/StandardUIConditions.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/Calendar.h"
#include "game/economy/Rewards.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"

constinit engine::Event<> AdCinema::onEntriesUpdated;

namespace {

CinemaFields& CinemaProgress() { return UserData::Instance()->userDataInfo.cinema; }

/// Returns whether the path has an entry left for a closed curtain.
bool HasNextCinemaEntry() {
    const int index = CinemaProgress().currentCinemaIndex;
    return index >= 0 && index < CinemaPath::length && AdCinema::CurrentPath() != nullptr;
}

// Call this only if `HasNextCinemaEntry` is true, because it dereferences the path and moves the
// index on. Each entry is thus handed out once.
CinemaEntry TakeNextCinemaEntry() { return AdCinema::CurrentPath()->Entry(CinemaProgress().currentCinemaIndex++); }

void GiveCinemaPrize(const CinemaEntry& entry) {
    auto line = CinemaPrize::LineOf(entry);
    if (CinemaPrize::IsChest(entry)) {
        // The path decides the chest's size, and the player's arena decides which cards it contains.
        const ChestInfo* chest = line ? CinemaPrize::ChestOf(*line) : nullptr;
        if (chest == nullptr) return engine::Log::Error("Invalid ad cinema chest type: {}", entry.Id);
        Chests::OpenChest(*chest, UserData::Instance()->Arena(), true, Chests::ChestOrigin::AdCinema);
        return;
    }
    // An entry doesn't know its card pool, so the pool is taken from the path. This is why the
    // prize must be given while its path is still the current one.
    if (const CinemaPath* path = AdCinema::CurrentPath(); line && path != nullptr) line->cardPool = path->cardPool;
    // A strike has no line. It grants nothing but is still reported, with empty goods.
    const auto given = line ? Rewards::Grant({*line}, RewardSource::AdCinema) : std::nullopt;
    Report::CinemaEntryClaimed(entry, given.value_or(Goods()));
}

} // namespace

// ---------------------------------------------------------------- the path

const std::vector<CinemaEntry>& AdCinema::UserEntries() {
    static const std::vector<CinemaEntry> none;
    if (!UserData::Available()) return none;
    std::vector<CinemaEntry>& slots = CinemaProgress().cinemaEntries;
    // Brings a stored list of another length to nine slots, so that slot numbers are valid
    // indexes. An empty list stays empty, because that means that no path has begun.
    if (!slots.empty()) slots.resize(CinemaPath::length, {.Id = CinemaPrize::hiddenId});
    return slots;
}

CinemaTheme AdCinema::CurrentTheme() {
    if (UserEntries().empty()) return CinemaTheme::None;
    const int stored = CinemaProgress().currentCinemaTheme;
    // A stored 2, 3 or 4 is used as it is; everything else, including 1, becomes `Generic`.
    return stored >= 2 && stored <= 4 ? static_cast<CinemaTheme>(stored) : CinemaTheme::Generic;
}

const CinemaPath* AdCinema::CurrentPath() {
    if (UserEntries().empty()) return nullptr;
    return AdCinemaCatalog::Current().GetPathByUid(CinemaProgress().currentCinemaUid, CurrentTheme());
}

bool AdCinema::AdCinemaVisible() {
    const AdCinemaCatalog& catalog = AdCinemaCatalog::Current();
    if (!catalog.cinemaEnabled || UserEntries().empty()) return false;
    return CinemaProgress().hasSeenCinema ||
           static_cast<float>(UserData::Instance()->TotalTrophies()) >= catalog.cinemaMinTrophies;
}

int AdCinema::GetCurrentPathIndex() { return UserData::Available() ? CinemaProgress().currentCinemaIndex : -1; }

int AdCinema::GetRemainingHearts() {
    const auto isCounted = [](const CinemaEntry& entry) { return CinemaPrize::IsStrike(entry) && entry.Claimed; };
    // Counts only claimed strikes. Those that `RevealRemainingItems` uncovers stay unclaimed and
    // take no heart.
    return std::max(0, heartCount - static_cast<int>(std::ranges::count_if(UserEntries(), isCounted)));
}

int AdCinema::ClaimableCount() {
    return static_cast<int>(std::ranges::count_if(UserEntries(), CinemaPrize::IsClaimable));
}

bool AdCinema::ProgressOver() {
    const auto& slots = UserEntries();
    // Unlike the hearts, this counts every visible strike, claimed or not. Without a path the list
    // is empty, `none_of` is true, and so progress is over.
    return std::ranges::none_of(slots, CinemaPrize::IsHidden) || !HasNextCinemaEntry() ||
           std::ranges::count_if(slots, CinemaPrize::IsStrike) >= heartCount;
}

engine::DateTime AdCinema::NextReset() {
    CinemaFields& progress = CinemaProgress();
    const AdCinemaCatalog& catalog = AdCinemaCatalog::Current();
    // Ignores differences of up to a minute. Even accurate clocks differ, and each correction uploads the record.
    if (Calendar::CorrectIfAhead(progress.lastCinemaReset, 60)) {
        progress.nextCinemaReset = catalog.NextBoundary({progress.lastCinemaReset}).ticks;
        UserData::Instance()->SaveUserData(true);
    }
    // A value below 1 means that no boundary is stored. The reset is then a number of days after
    // the last one.
    if (progress.nextCinemaReset >= 1) return {progress.nextCinemaReset};
    return engine::DateTime{progress.lastCinemaReset}.AddDays(
        StandardUIConditions::IsPayer() ? catalog.refreshDaysPayer : catalog.refreshDaysNonpayer);
}

bool AdCinema::CanGenerateNewPath() {
    CinemaFields& progress = CinemaProgress();
    // Paths already granted are used up first; only then does the reset time matter.
    if (progress.cinemaPathsRemaining >= 1) return true;
    const engine::DateTime now = NbGameManager::GetUtcNow();
    if (now < NextReset()) return false;
    const AdCinemaCatalog& catalog = AdCinemaCatalog::Current();
    progress.cinemaPathsRemaining =
        StandardUIConditions::IsPayer() ? catalog.refreshCountPayer : catalog.refreshCountNonpayer;
    progress.lastCinemaReset = now.ticks;
    progress.nextCinemaReset = catalog.NextBoundary(now).ticks;
    return true;
}

void AdCinema::CheckForNewPath() {
    if (!UserData::Available()) return;
    const AdCinemaCatalog& catalog = AdCinemaCatalog::Current();
    const CinemaTheme theme = catalog.GetThemeCycleIndex(NbGameManager::GetUtcNow(), StandardUIConditions::IsPayer());
    // These checks must come before `CanGenerateNewPath`, which may grant paths and move the reset
    // time. In the other order, a player with an unfinished path would start the next waiting
    // period too early.
    if (theme == CinemaTheme::None || (catalog.requireCompletionToRefresh && !IsPathFinished())) return;
    if (!CanGenerateNewPath()) return;
    --CinemaProgress().cinemaPathsRemaining;
    SetPath(catalog.GetRandomNewPath(theme), theme);
}

void AdCinema::SetPath(int uid, CinemaTheme theme) {
    CinemaFields& progress = CinemaProgress();
    // Must run before `assign` fills the list. On the first path the list is still empty, so the
    // flag stays set and the middle curtain stays free.
    if (!progress.cinemaEntries.empty()) progress.isFirstCinema = false;
    progress.cinemaEntries.assign(CinemaPath::length, {.Id = CinemaPrize::hiddenId});
    progress.currentCinemaUid = uid;
    progress.currentCinemaTheme = static_cast<int>(theme);
    progress.currentCinemaIndex = 0;
    onEntriesUpdated();
}

// ---------------------------------------------------------------- curtains

bool AdCinema::CanUnlock(int slot) {
    // `ProgressOver` is checked first and is true for an empty list, so `at` isn't reached without
    // a path. A slot outside the list throws.
    return !ProgressOver() && CinemaPrize::IsHidden(UserEntries().at(static_cast<std::size_t>(slot)));
}

bool AdCinema::IsFree(int slot) { return slot == freeSlot && CinemaProgress().isFirstCinema; }

AdCinema::Ticket AdCinema::TicketFor(int slot) {
    const CinemaFields& progress = CinemaProgress();
    // The same path can be drawn twice in a row, so its id isn't enough. A new path also lowers
    // the number of remaining paths or, after a grant, changes the reset time.
    return {slot, progress.currentCinemaUid, progress.cinemaPathsRemaining, progress.lastCinemaReset};
}

bool AdCinema::UnlockEntry(const Ticket& ticket) {
    if (!CanUnlock(ticket.slot) || ticket != TicketFor(ticket.slot)) return false;
    CinemaEntry& entry = CinemaProgress().cinemaEntries.at(static_cast<std::size_t>(ticket.slot));
    entry = TakeNextCinemaEntry();
    entry.Unlocked = true;
    CinemaProgress().hasSeenCinema = true;
    // `ClaimEntry` saves and raises the event itself, so `Changed` isn't needed on this route.
    if (CinemaPrize::IsStrike(entry)) return ClaimEntry(ticket.slot);
    Changed();
    return true;
}

bool AdCinema::ClaimEntry(int slot) {
    if (UserEntries().empty()) return false;
    CinemaEntry& entry = CinemaProgress().cinemaEntries.at(static_cast<std::size_t>(slot));
    if (!CinemaPrize::IsClaimable(entry)) return false;
    entry.Claimed = true;
    // Saved as claimed before the prize is given. The other way round, an interruption in between
    // could leave the prize claimable again.
    UserData::Instance()->SaveUserData(true);
    GiveCinemaPrize(CinemaEntry(entry));
    // After the third strike, the remaining curtains open only to show what was behind them. When
    // a prize is claimed later, no hidden slot is left and the call changes nothing.
    if (GetRemainingHearts() == 0) RevealRemainingItems(false);
    Changed();
    return true;
}

Price AdCinema::RevealPrice() { return Price::Gems(AdCinemaCatalog::Current().RevealCost(CurrentTheme())); }

bool AdCinema::BuyReveal() {
    // `ProgressOver` is checked before `Pay`, so no gems are taken when there is nothing left to
    // open.
    if (ProgressOver() || !Pay(RevealPrice())) return false;
    Report::CinemaRevealBought(CinemaProgress().currentCinemaUid, RevealPrice().amount);
    CinemaProgress().hasSeenCinema = true; // keeps the cinema available, even if the player loses trophies after paying
    RevealRemainingItems(true);
    Changed();
    return true;
}

void AdCinema::RevealRemainingItems(bool makeClaimable) {
    for (CinemaEntry& entry : CinemaProgress().cinemaEntries) {
        if (!CinemaPrize::IsHidden(entry) || !HasNextCinemaEntry()) continue;
        entry = TakeNextCinemaEntry();
        // Strikes stay locked even after a purchase, so they can't be claimed.
        entry.Unlocked = makeClaimable && !CinemaPrize::IsStrike(entry);
    }
}

void AdCinema::Changed() {
    UserData::Instance()->SaveUserData(true);
    onEntriesUpdated();
}
