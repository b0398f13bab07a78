/*
 * Chooses, starts and ends treatments, which live in the player's record. `Init` removes what has
 * run out and queues the catalog entries that the player qualifies for; `OnUpdate` then moves one
 * entry per frame from the queue into the record. The queries about effects look only at the
 * record, so a queued treatment has no effect yet.
 */
#include "game/churn/ChurnManager.h"

#include "engine/core/Text.h"
#include "game/churn/ChurnCatalog.h"
#include "game/churn/ChurnReports.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/time/Seasons.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/HabitFields.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/persistence/transfer/SavedProgress.h"

static const engine::Registered<ChurnManager> registeredChurnManager;
static const StartupCheck churnCheck{StartupCheck::Step::Churn, &ChurnManager::Init};

// A day has 86400 seconds, so 3 days become 259200.
static QuestTime CountdownOfDays(int days) { return QuestTime::Of(days * 86400.0); }

void ChurnManager::OnCreate() {
    SceneSingleton::OnCreate();
    UserData::OnFinishedLoading.Subscribe(this, [] { Init(); });
    // The queue was chosen for the previous record, so it has to be rebuilt for the new one.
    SavedProgress::OnReplaced.Subscribe(this, [] { Init(); });
}

ChurnTracker* ChurnManager::Tracker() {
    // The pointer leads into the record itself. Fetch it anew for each use instead of keeping it
    // while records are loaded or replaced.
    return UserData::Available() ? &UserData::Instance()->userDataInfo.habits.churnTracker : nullptr;
}

// ---------------------------------------------------------------- effects

bool ChurnManager::IsActive() { return Tracker() != nullptr && !Tracker()->activeChurns.empty(); }

bool ChurnManager::GrantUnownedCard(Chests::ChestOrigin origin, const std::string& rarity) {
    return IsActive() && std::ranges::any_of(Tracker()->activeChurns, [&](const ActiveChurn& churn) {
               return churn.data.GrantUnownedCard(Chests::NameOf(origin), rarity);
           });
}

bool ChurnManager::HasDeal(ChurnStartCase startCase) {
    return IsActive() && std::ranges::any_of(Tracker()->activeChurns, [&](const ActiveChurn& churn) {
               return churn.data.dailyDealChurn && churn.data.startCase == engine::NameOf(startCase);
           });
}

void ChurnManager::CheckChurnEndCases(ChurnEndCase endCase) {
    if (!IsActive()) return;
    auto& active = Tracker()->activeChurns;
    for (auto churn = active.rbegin(); churn != active.rend(); ++churn) {
        if (!churn->EndCaseMet(engine::NameOf(endCase))) continue;
        // A copy, because `erase` destroys the element while the cooldown and the report still
        // need its data.
        const ChurnData ended = churn->data;
        // The `base()` of a reverse iterator is one position past its element, so `std::next` is
        // needed to hit the element itself. For the last of three, `churn.base()` is the end and
        // `std::next(churn).base()` is index 2. Erasing invalidates `churn`, so the loop must stop
        // afterwards.
        active.erase(std::next(churn).base());
        Tracker()->churnCooldowns.push_back({ended.id, CountdownOfDays(ended.cooldownDays)});
        Report::ChurnEnded(ended, engine::NameOf(endCase));
        break;
    }
    UserData::Instance()->SaveUserData(false);
}

// ---------------------------------------------------------------- starting and running out

void ChurnManager::Init() {
    if (!Available() || Tracker() == nullptr) return;
    // Must come before the selection, because `MayStart` consults the tracker and should not find
    // entries that have run out.
    CheckActiveChurns();
    auto& queue = Instance()->churnsToStart;
    // `Init` can run again while treatments are still waiting. They aren't in the tracker yet, so
    // without this they would be queued twice.
    queue.clear();
    std::ranges::copy_if(ChurnCatalog::Current().churnData, std::back_inserter(queue), &MayStart);
}

void ChurnManager::CheckActiveChurns() {
    const auto hasRunOut = [](auto& each) {
        each.time.UpdateTimeRemaining();
        return each.time.timeRemaining <= 0;
    };
    std::erase_if(Tracker()->activeChurns, hasRunOut);
    std::erase_if(Tracker()->churnCooldowns, hasRunOut);
}

bool ChurnManager::MayStart(const ChurnData& data) {
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    const int trophies = UserData::Instance()->TotalTrophies();
    // The limits are inclusive: with 100 to 500 trophies, players with exactly 100 or 500 qualify.
    // The time window counts only if `timeRestricted` is set, and the experiment value only if
    // `experimentChurn` is set.
    return data.enabled && !Tracker()->ContainsID(data.id) &&
           (!data.experimentChurn || NbGameManager::settings.churnTest == data.experimentValue) &&
           (!data.timeRestricted || (data.startTime <= now && now <= data.endTime)) && data.minTrophies <= trophies &&
           trophies <= data.maxTrophies && StartCaseMet(data);
}

bool ChurnManager::StartCaseMet(const ChurnData& data) {
    using enum ChurnStartCase;
    const auto is = [&](ChurnStartCase name) {
        return engine::text::EqualsIgnoreCase(data.startCase, engine::NameOf(name));
    };
    const int season = UserData::Instance()->userDataInfo.pass.currentBattlePassSeason;
    if (is(AlwaysStart)) return true;
    if (is(NewUser)) return season == 0;
    // In season 10, a player whose stored season is 1 to 8 counts as returning, but not one with
    // 9. Season 0 belongs to `NewUser`.
    if (is(ReturningUser)) return season >= 1 && season <= Seasons::Current() - RETURNING_USER_SEASON_COUNT;
    return (is(FireChurnPayer) ? NbGameManager::settings.fireChurnPayer : NbGameManager::settings.fireChurn) > 0;
}

void ChurnManager::OnUpdate() {
    if (churnsToStart.empty() || Tracker() == nullptr) return;
    // The reference points into the queue, so the entry may be removed only after the call.
    StartChurn(churnsToStart.front());
    churnsToStart.pop_front();
}

void ChurnManager::StartChurn(const ChurnData& data) {
    ActiveChurn& churn = Tracker()->activeChurns.emplace_back(ActiveChurn{data, CountdownOfDays(data.churnDays)});
    churn.SetEndCaseCounts();
    Report::ChurnStarted(data);
    UserData::Instance()->SaveUserData(false);
}
