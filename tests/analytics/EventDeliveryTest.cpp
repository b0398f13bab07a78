/*
 * Checks which events and crash reports reach which service, and in what order. Events are sent
 * through PlayerStat and read back from the shared event log, where an entry names its channel.
 * Delivery starts only once the services are ready or startup has ended, so the tests set that
 * state first and then play frames to let queued events through. The crash tests read the newest
 * log entry right after logging.
 */
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/core/diagnostics/SessionInfo.h"
#include "services/attribution/Attribution.h"
#include "services/cloud/CloudApp.h"
#include "services/crashes/CrashReports.h"
#include "services/eventlog/EventLog.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

/// Returns the names of the events that reached a channel, in order.
std::string Received(const std::string& channel) {
    // A space follows every name, the last one too, so expected texts end in a space and "event_88
    // " can't match event_880.
    std::string names;
    for (const EventLog::Entry& entry : EventLog::Entries())
        if (entry.channel == channel) names += entry.name + " ";
    return names;
}

void Send(const std::string& name) { PlayerStat(false).SendEvent(name); }

} // namespace

TEST(EventDelivery, HoldsEventsUntilServicesAreReady) {
    GameDriver game;
    NbGameManager::remoteConfigStatus = RemoteConfigStatus::Success;
    NbGameManager::settings.logEventsToMonitoring = false; // the log keeps a limited number of entries
    int heard = 0;
    PlayerStat::onSendPlayerStat.Subscribe(&heard, std::function<void(const PlayerStat&, const std::string&)>(
                                                       [&](const PlayerStat&, const std::string&) { ++heard; }));
    // With 600 events sent and room for 512, the oldest 88 are dropped, numbers 0 to 87, and
    // event_88 becomes the first to arrive.
    for (int i = 0; i < 600; ++i) Send(fmt::format("event_{}", i));
    game.PlayFrames(2);
    EXPECT_EQ(Received("engine analytics"), "");

    CloudApp::Instance().CheckDependencies([](const auto&) {});
    Attribution::Instance().Start("token");
    game.PlayFrames(2);
    // Sent after the services have started, this event must still come out behind the held ones.
    Send("last");
    game.PlayFrames(4);
    const std::string received = Received("engine analytics");
    EXPECT_TRUE(received.starts_with("event_88 event_89 ")); // only the newest 512 are kept
    EXPECT_TRUE(received.ends_with("event_599 last "));
    EXPECT_EQ(Received("cloud analytics"), received);
    // Listeners hear an event when it is sent, so the count includes the 88 that were dropped: 600
    // + 1.
    EXPECT_EQ(heard, 601);
}

TEST(EventDelivery, DoesntWaitForMissingAttribution) {
    GameDriver game;
    CloudApp::Instance().CheckDependencies([](const auto&) {});
    game.PlayFrames(2);
    Send("early");
    game.PlayFrames(2);
    EXPECT_EQ(Received("engine analytics"), "");
    // Attribution is never started here. The end of startup releases the queue instead, and the
    // next send delivers both events in order without a frame in between.
    NbGameManager::currentStage = LoadingStage::EndOfStartup;
    Send("late");
    EXPECT_EQ(Received("engine analytics"), "early late ");
}

TEST(EventDelivery, FiltersEventsForEachService) {
    GameDriver game;
    NbGameManager::remoteConfigStatus = RemoteConfigStatus::Success;
    // A probability of zero doesn't keep Purchase out of cloud or engine analytics, as the lists
    // below show.
    NbGameManager::settings.eventSendProbability = {{"Purchase", 0.0f}};
    CloudApp::Instance().CheckDependencies([](const auto&) {});
    Attribution::Instance().Start("token");
    game.PlayFrames(2);
    Send("Search"); // excluded from attribution
    Send("Purchase");
    // This call bypasses engine analytics, so login is missing from that list.
    PlayerStat(false).SendFirebaseEvent("login");
    game.PlayFrames(4);
    EXPECT_EQ(Received("cloud analytics"), "search in_app_purchase login ");
    EXPECT_EQ(Received("engine analytics"), "Search Purchase ");
    EXPECT_EQ(Received("attribution").size(), 7u); // one token and a space
    EXPECT_EQ(Received("cloud function"), "/api/trackEvent ");
    EXPECT_EQ(EventLog::Entries().back().values.at("ad_unit_id"), "_000000");
}

/// `Calls` calls `Helps`, which calls `Reports`, so a report from `Reports` must name the other two as its callers.
/// `Reports` has no stack frame at that time, because it ends in a tail call to the log.
namespace trail {
[[gnu::noinline]] void Reports() { FirebaseLog::Warn("a shared helper failed"); }
[[gnu::noinline]] void Helps() {
    Reports();
    // The empty statement after the call keeps it from being a tail call. Otherwise the compiler
    // could replace this function's frame with a jump, and its name would be missing from the
    // report. Calls() needs the same.
    asm volatile("");
}
[[gnu::noinline]] void Calls() {
    Helps();
    asm volatile("");
}
} // namespace trail

TEST(CrashReports, NameTheirCallers) {
    GameDriver game;
    trail::Calls();
    const std::string& report = EventLog::Entries().back().name;
    EXPECT_NE(report.find("trail::Reports()"), std::string::npos) << report;
    // The separators are part of the searched text, so the two callers must be neighbours and in
    // this order.
    EXPECT_NE(report.find(" @ trail::Helps() @ trail::Calls() @ "), std::string::npos) << report;
}

TEST(CrashReports, ContainPositionAndNeverThrow) {
    GameDriver game;
    game.ExpectError("something broke");
    FirebaseLog::SetKey("level", "3");
    FirebaseLog::CrashlyticsLog("a step before");
    FirebaseLog::Error("something broke");
    const EventLog::Entry& report = EventLog::Entries().back();
    EXPECT_NE(report.name.find("something broke @ EventDeliveryTest"), std::string::npos);
    EXPECT_NE(report.name.find(" @ testing::Test::Run()"), std::string::npos) << report.name;
    EXPECT_EQ(report.values.at("level"), "3");
    EXPECT_EQ(report.values.at("Log Severity"), "Error");
    EXPECT_NE(report.values.at("last lines").find("a step before"), std::string::npos);

    // From here on the crash service itself fails. The warning must end as a logged error and not
    // as an exception in the caller.
    services::CrashReports::Instance().faults.error = "no service";
    game.ExpectError("no service");
    FirebaseLog::Warn("still fine");
}

TEST(SessionInfo, KeepsOrderOfFacts) {
    EXPECT_EQ(SessionInfo::GetEncoded(), "");
    SessionInfo::Set("a", "1");
    SessionInfo::Set("b", "2");
    // A repeated name changes the value in its old place, and an empty value is ignored, so a
    // stays first and b keeps 2.
    SessionInfo::Set("a", "3");
    SessionInfo::Set("b", "");
    EXPECT_EQ(SessionInfo::GetEncoded(), "YTozfGI6Mnw="); // a:3|b:2|
}
