// Kills the game during event entries, drafts, claims and retries. KORVANE_EVENT_KILLS sets the number of kills.

#include "engine/core/Random.h"
#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/EventRun.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/persistence/PendingSaves.h"
#include "tests/persistence/Kills.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>

namespace {

constexpr int gemsAtFirst = 1'000'000, entryGems = 30, retryGems = 7, coinsOfOneWin = 60;

/// Returns the run of a draft that is never free and can be retried once.
EventRun PaidDraft() {
    const auto listed = SpecialEventsDataHandler::Listed();
    SpecialEventInfo event = *std::ranges::find(listed, EventID::Draft, &SpecialEventInfo::eventTypeID);
    event.firstEntryFree = event.allowUseTickets = false;
    event.maxLoses = event.maxRetries = 1;
    event.allowRetryEvent = true;
    event.retryEventCostGems = retryGems;
    return EventRun(event);
}

void TakeNextStep(const EventRun& run, engine::Random& chance) {
    if (!run.Exists()) {
        run.Enter();
    } else if (run.Roster().empty()) {
        std::vector<RosterCard> deck;
        for (const auto& pair : DraftPickGenerator::GenerateDraftQueue(chance))
            deck.push_back(DraftPickGenerator::AsDrafted(*pair[0]));
        Player().SetSpecialEventPlayerRoster(run.Type(), deck);
    } else if (!run.IsFinished()) {
        Player().OnSpecialEventGameStart(run.Type()); // a match that is never settled
    } else if (run.Retry() != EventRun::Purchase::Done) {
        run.Close();
    }
}

int EntriesOfDraft() {
    const auto& history = Player().UserSpecialEventsHistory();
    return history.contains("draft") ? history.at("draft") : 0;
}

void StartAndCheckBalances(GameDriver& game) {
    game.StartGame();
    game.PlayFrames(3);
    if (Player().PremiumCurrency() < gemsAtFirst / 2) { // the first start
        Player().SetPremiumCurrency(gemsAtFirst);
        Player().SetFreemiumCurrency(0);
    }
    const EventRun run = PaidDraft();
    const int closed = EntriesOfDraft() - run.Exists(),
              retries = closed + (run.Exists() ? run.Progress()->totalRetry : 0);
    EXPECT_EQ(Player().PremiumCurrency(), gemsAtFirst - entryGems * EntriesOfDraft() - retryGems * retries);
    EXPECT_EQ(Player().FreemiumCurrency(), coinsOfOneWin * closed);
    PendingSaves::Finish();
}

} // namespace

TEST(EventKills, BalancesMatchRuns) {
    SavedGame saved;
    PlayAndKill(saved, RepeatCount("KORVANE_EVENT_KILLS", 8), StartAndCheckBalances,
                [](GameDriver&, int frame, int kill) {
                    engine::Random chance(kill);
                    TakeNextStep(PaidDraft(), chance);
                    if (frame % 2 == 0) PendingSaves::Finish();
                });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        StartAndCheckBalances(game);
        EXPECT_GT(EntriesOfDraft(), 1);
    });
}
