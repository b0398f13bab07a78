#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/events/points/PointEventInfoHandler.h"
#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/EventRoster.h"
#include "game/events/special/SpecialEventCatalogs.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/events/special/screens/LiveOpsDebugOverlay.h"
#include "tests/events/EventsGame.h"

using engine::DateTime;

namespace {

using EventRuns = EventsGame;

bool Mentions(const CatalogCheck& check, std::string_view text) {
    return std::ranges::any_of(check.mistakes, [&](const std::string& each) { return each.find(text) != each.npos; });
}

} // namespace

TEST_F(EventRuns, PennilessPlayerCanPlayEveryDay) {
    Record().SetPremiumCurrency(0);
    Record().SetEventTickets(0);
    SpecialEventInfo lastWeek;
    std::set<std::string> months;
    int weeks = 0;
    for (DateTime day = DateTime::Of(2028, 1, 1); day < DateTime::Of(2029, 1, 8); day = day.AddDays(1)) {
        SCOPED_TRACE(day.Format("%F"));
        engine::Clock::AdvanceForTest(day.SecondsSince(NbGameManager::GetUtcNow()));
        SpecialEventsDataHandler::AlignRuns();
        months.insert(PointEventInfoHandler::Active().value().Info().ProgressKey());

        const EventRun mirror = RunOf(EventID::Mirror);
        ASSERT_EQ(mirror.Enter(), EventRun::Purchase::Done);
        ASSERT_TRUE(mirror.SetUpMatch() && mirror.Retire() && mirror.Close());

        std::vector<SpecialEventInfo> running = SpecialEventsDataHandler::Listed();
        std::erase_if(running,
                      [&](const auto& each) { return !each.timeRestricted || !each.IsActive(day.AddHours(1).ticks); });
        ASSERT_EQ(running.size(), 1);
        const EventRun weekly(running[0]);
        if (weekly.Info().uniqueID != lastWeek.uniqueID) {
            EXPECT_NE(weekly.Type(), lastWeek.eventTypeID);
            ASSERT_EQ(weekly.Enter(), EventRun::Purchase::Done) << "last week's open run must be gone";
            lastWeek = weekly.Info();
            ++weeks;
        }
        ASSERT_TRUE(weekly.SetUpMatch());
    }
    EXPECT_EQ(weeks, 53);
    EXPECT_EQ(months.size(), 13);
}

TEST_F(EventRuns, ClockSetBackRepeatsNoFreeEntry) {
    RunOf(EventID::Feature).Enter();
    MoveClockTo(DateTime::Of(2026, 1, 16));
    EXPECT_FALSE(Record().HasStartedEvent(EventID::Feature));
    EXPECT_TRUE(RunOf(EventID::Feature).EntryPrice().IsFree());
    MoveClockTo(DateTime::Of(2026, 1, 3));
    EXPECT_EQ(RunOf(EventID::Feature).Info().uniqueID, "week1_2026");
    EXPECT_FALSE(RunOf(EventID::Feature).EntryPrice().IsFree());
    EXPECT_TRUE(RunOf(EventID::Feature).Exists()) << "the player's run must be back";
}

TEST_F(EventRuns, OldGeneratedRunCarriesOver) {
    for (const auto& [stored, stays] : {std::pair("feature_nova_20260101_auto", true),
                                        {"feature_nova_20260101", false},
                                        {"feature_star_20260101_auto", false}}) {
        Record().FinishSpecialEvent(EventID::Feature, true);
        Record().OnNewSpecialEventStarted({EventID::Feature, stored, 7, 3});
        SpecialEventsDataHandler::AlignRuns();
        EXPECT_EQ(RunOf(EventID::Feature).Exists(), stays) << stored;
        EXPECT_EQ(Record().HasStartedEvent(EventID::Feature), stays) << stored;
    }
}

TEST_F(EventRuns, BrokenEventIsLeftOut) {
    SpecialEventsInfo catalog = engine::FromJson<SpecialEventsInfo>(R"({"specialEventInfos": [
        {"uniqueID": "nameless", "templateId": "no_such"},
        {"uniqueID": "short", "eventType": "Feature", "maxWins": 3, "maxLoses": 1, "eventRosters": [{"ids": [1, 1, 4711]}]},
        {"uniqueID": "unpaid", "eventType": "BossBlitz", "maxWins": 3, "maxLoses": 1},
        {"uniqueID": "winter", "templateId": "mirror", "timeRestricted": true, "repeatYearly": true}]})");
    catalog.specialEventInfos.back().startTime = DateTime::Of(2019, 12, 20, 10).ticks;
    catalog.specialEventInfos.back().endTime = DateTime::Of(2020, 2, 29, 10).ticks;
    CatalogCheck faults;
    const std::vector<SpecialEventInfo> events = catalog.InYear(2025, faults);
    EXPECT_EQ(faults.mistakes.size(), 3);
    ASSERT_EQ(events.size(), 1);
    EXPECT_EQ(events[0].uniqueID, "winter_2025");
    EXPECT_EQ(events[0].endTime, DateTime::Of(2026, 2, 28, 10).ticks);
}

TEST_F(EventRuns, BuildRejectsBadSchedule) {
    SpecialEventsInfo catalog = SpecialEventsInfo::Current();
    auto& events = catalog.specialEventInfos;
    events.erase(events.begin() + 10);
    SpecialEventInfo extra = RunOf(EventID::Draft).Info();
    extra.templateId.clear();
    extra.eventGraphicIndex = 40;
    extra.maxWins = 9;
    extra.eventCostGems = 0;
    events.push_back(extra);
    CatalogCheck check;
    catalog.Audit(check);
    for (const char* mistake : {"no weekly event on 2028-02-29", "two Draft events", "lacks opponents at 7 wins",
                                "no reward for 8 wins", "pays the entry", "no picture"})
        EXPECT_TRUE(Mentions(check, mistake)) << mistake;

    PointEventInfos months = PointEventInfos::Current();
    months.infos.erase(months.infos.begin() + 13);
    months.Audit(check);
    EXPECT_TRUE(Mentions(check, "no point event on 2026-02-01"));
}

TEST_F(EventRuns, DealtDeckHasFiveDifferentCards) {
    const auto own = Inventory::Instance()->SelectedCards();
    const struct {
        std::vector<int> preset, allowed;
        bool withOwnCards;
        std::vector<int> dealt;
    } cases[] = {{{50, 51, 52, 53, 54}, {60}, false, {50, 51, 52, 53, 54}},
                 {{50, 4711, 51}, {51, 60, 61, 62, 63}, false, {50, 51, 60, 61, 62}},
                 {{50, 51, 52}, {}, true, {50, 51, 52, own[3]->id, own[4]->id}},
                 {{50, 51, own[4]->id}, {}, true, {50, 51, own[4]->id, own[3]->id, own[0]->id}}};
    for (const auto& each : cases) {
        SpecialEventInfo event;
        event.eventRosters = {{each.preset}};
        event.validEventIds = each.allowed;
        event.rosterIncludesInventory = each.withOwnCards;
        event.commonLevel = event.rareLevel = event.epicLevel = event.legendaryLevel = 5;
        const EventRoster roster = EventRoster::Deal(event, 0);
        EXPECT_TRUE(std::ranges::equal(roster.cards, each.dealt, {}, &RosterCard::card))
            << engine::ToJson(roster.cards);
        EXPECT_EQ(roster.cards.front().level, 5);
        EXPECT_EQ(roster.cards.back().level, each.withOwnCards ? 0 : 5);
    }
}

TEST_F(EventRuns, EventOfHigherArenaIsClosed) {
    SpecialEventInfo event = RunOf(EventID::Mirror).Info();
    event.arenaUnlock = 4;
    EXPECT_EQ(EventRun(event).GetLockState(), SpecialEventLockState::LowArena);
    EXPECT_EQ(EventRun(event).Enter(), EventRun::Purchase::Refused);
}

TEST_F(EventRuns, OpponentsRepeatOnlyAfterAllWereMet) {
    engine::Random chance(1);
    UserSpecialEventsData run{.eventID = static_cast<int>(EventID::Draft), .totalWin = 3};
    for (int match = 0; match < 4; ++match)
        run.aiOpponentProfileID.push_back(DraftPickGenerator::DrawOpponent(run, chance).value().loadoutId);
    const std::set met(run.aiOpponentProfileID.begin(), run.aiOpponentProfileID.end());
    EXPECT_EQ(met.size(), 4);
    EXPECT_TRUE(met.contains(DraftPickGenerator::DrawOpponent(run, chance).value().loadoutId));
    run.totalWin = 20;
    EXPECT_GT(DraftPickGenerator::DrawOpponent(run, chance).value().side.damageFactor, 1);
}

TEST_F(EventRuns, TestersSeeCurrentAndFutureEvents) {
    EXPECT_NE(LiveOpsDebugOverlay::OverlayText().find("Nova Week (feature_nova) <color=#ff0>[5d 11h left]"),
              std::string::npos);
    const std::string schedule = LiveOpsDebugOverlay::ExportSchedule(365);
    for (const char* row : {"| PERSISTENT | Draft                               | always     | always     | -    |",
                            "| EVENT      | Merge Party                         | 2026-01-08 | 2026-01-15 | 7d   |",
                            "| EVENT      | Nova Week (feature_nova)            | 2027-01-01 | 2027-01-08 | 7d   |"})
        EXPECT_NE(schedule.find(row), std::string::npos) << row;
}
