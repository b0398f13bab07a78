/*
 * Provokes crashes, stalls and failing playtests with the testers' actions, and checks what is
 * reported about them. A crash needs two runs of one `SavedGame`: a separate process dies, and the
 * next run reports what it left behind. The `PlayTests` fixture instead runs playtests in one game
 * until that quits, then compares the results file and the logged assertion with the recordings
 * that the test has put into the cloud.
 */
#include "engine/core/Json.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Loop.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/NbNetworkUtils.h"
#include "game/opponents/library/CassetteShelf.h"
#include "game/testers/playtests/Utils.h"
#include "game/testers/playtests/ValidateRecordings.h"
#include "services/crashes/CrashMark.h"
#include "services/eventlog/EventLog.h"
#include "services/functions/CloudFunctions.h"
#include "services/storage/FileStorage.h"
#include "tests/opponents/recordings/Tapes.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/CloudPlayer.h"
#include "tests/testers/TestersGame.h"

#include <chrono>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>

namespace {

/// Reports the last crash, and returns what the operator reads. Returns nothing if there is none to report.
std::string AlertOfLastCrash() {
    // A new entry in the event log shows that an alert was posted. Without the comparison of
    // sizes, an older entry could be taken for it.
    const std::size_t before = services::EventLog::Entries().size();
    NbNetworkUtils::PostLastCrash();
    return services::EventLog::Entries().size() > before ? services::EventLog::Entries().back().values.at("body") : "";
}

TEST(ProvokedCrash, IsReportedOnceAtNextStart) {
    // Each action comes with a text that both the crash report and the alert must contain. The
    // bare "SIG" accepts any signal.
    const std::pair<const char*, const char*> crashes[] = {{"SRCauseNativeCrash", "SIGSEGV"},
                                                           {"SRCauseNativeCrash2", "uncaught: This is a test crash"},
                                                           {"SRCauseNativeCrashAccessViolation", "SIGSEGV"},
                                                           {"SRCauseNativeCrashFatalError", "SIG"}, // SIGTRAP on arm64
                                                           {"SRCauseNativeCrashPureVirtualFunction", "SIGABRT"},
                                                           {"SRCauseNativeCrashMonoAbort", "SIGABRT"},
                                                           {"SRCauseNativeCrashAbort", "SIGABRT"}};
    SavedGame saved;
    for (const auto& [action, cause] : crashes) {
        SCOPED_TRACE(action);
        int status = 0;
        const auto crash = [name = action](GameDriver& game) {
            // A limit of zero keeps these intended crashes from writing core files.
            const rlimit noCore{};
            setrlimit(RLIMIT_CORE, &noCore);
            game.TolerateErrors();
            services::CrashMark::Watch();
            SROptions::Press(name);
        };
        waitpid(saved.Start(crash), &status, 0);
        // Not zero covers both ways to die: by a signal, or by an exit with an error code.
        EXPECT_NE(status, 0);
        saved.PlayFromFirstFrame([text = cause](GameDriver& game) {
            ASSERT_TRUE(services::CrashMark::ReportLastRun());
            const services::EventLog::Entry& report = services::EventLog::Entries().back();
            EXPECT_EQ(report.channel, "crash report");
            EXPECT_NE(report.name.find(text), std::string::npos) << report.name;
            EXPECT_FALSE(services::CrashMark::ReportLastRun());

            // While the cloud fails, the alert can't arrive and must be kept, so the second
            // attempt has to give the same text. Once it has arrived, `UnreportedCrash` becomes
            // empty and a third attempt posts nothing.
            services::CloudFunctions::Instance().faults.error = "no connection";
            const std::string alert = AlertOfLastCrash();
            game.PlayFrames(3);
            services::CloudFunctions::Instance().faults = {};
            EXPECT_EQ(AlertOfLastCrash(), alert) << "the alert hasn't arrived yet";
            game.WaitUntil([] { return services::CrashMark::UnreportedCrash().empty(); });
            EXPECT_EQ(AlertOfLastCrash(), "");
            EXPECT_NE(alert.find(text), std::string::npos) << alert;
            EXPECT_NE(alert.find(" @ tests("), std::string::npos) << alert;
            EXPECT_EQ(alert.find('/'), std::string::npos) << "a path may contain the player's name: " << alert;
            EXPECT_LE(alert.size(), 2000u) << "the backend keeps no more";
        });
    }
}

TEST(ProvokedStall, IsCounted) {
    TestersGame game;
    NbGameManager::settings.anrDetectorConfig.anrThresholdMs = 100;
    const auto before = std::chrono::steady_clock::now();
    SROptions::Press("TriggerANR");
    // The stall takes real time, but the game's time advances by `frameSeconds`. The measured
    // length is therefore given to the next frame: a stall of 300 ms becomes a frame of 0.3
    // seconds, which is above the threshold of 100 ms.
    game.frameSeconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - before).count();
    game.PlayFrames();
    EXPECT_EQ(SROptions::Get<int>("DetectedANRsThisVersion"), 1);
}

// Runs playtests against a cloud that the test fills. `complaint` is declared before `listener`,
// because the listener writes to it as soon as it is registered.
class PlayTests : public testing::Test {
protected:
    PlayTests() {
        game.TolerateErrors();
        // Files with relative paths are now written to and read from the temporary folder.
        std::filesystem::current_path(engine::Folders::Temporary());
    }
    // Runs before the members are destroyed, so no late message can be written to a dead
    // `complaint`.
    ~PlayTests() override { engine::Log::StopListening(listener); }

    // Adds a recording's metadata to the shelf, and its text only if `withText` is set. Metadata
    // without text is what the validation must report as missing.
    void Publish(const CassetteShelf& shelf, const std::string& path, bool withText) {
        CloudPlayer::InsertRow(shelf.MetadatasPath(true) + "/" + path, engine::ToJson(Tapes::About(path)));
        if (withText)
            services::FileStorage::Instance().Upload(shelf.RecordingsPath(path), "0#1,Delete tower:3", {}, {});
        game.PlayFrames(2);
    }
    // Presses the action and returns the results file. A playtest run ends by quitting the game,
    // so the file is read only after that.
    std::string Results(std::string_view action = "ValidateRecordings") {
        SROptions::Press(action);
        game.WaitUntil(&engine::Loop::IsQuitting, 600);
        return engine::ReadFile(NbPlayTests::Utils::resultsFile).bytes;
    }

    TestersGame game{{.frameSeconds = 0.25}};
    std::string complaint;
    // Keeps only the latest failed assertion. It stays empty if there is none.
    const int listener = engine::Log::ListenOnMainThread([this](auto, const std::string& text, const std::string&) {
        if (text.find("Assertion failed") != std::string::npos) complaint = text;
    });
};

TEST_F(PlayTests, NameMissingRecordings) {
    const std::vector<CassetteShelf> shelves = ValidateRecordings::ShelvesOf(MatchType::Coop);
    Publish(shelves.front(), "Coop-whole", true);
    Publish(shelves.front(), "Coop-lost", false);
    Publish(shelves.back(), "Coop-missing", false);
    // Nothing was published for PvP, which passes. Coop fails as a whole because two of its three
    // recordings have no text, so 1 of 2 passes.
    EXPECT_EQ(Results(), "1/2\nPass - ValidateRecordings PvP\nFail - ValidateRecordings Coop\n");
    EXPECT_TRUE(complaint.ends_with("Some recordings hit 404! - Coop-lost, Coop-missing")) << complaint;
    EXPECT_NE(NbPlayTests::Utils::ExitCode(), 0);
}

TEST_F(PlayTests, ValidateRecordingsOfChosenEvent) {
    SROptions::Set("ValidatedEvent", "Mirror");
    const std::vector<CassetteShelf> shelves = ValidateRecordings::ShelvesOf(MatchType::SpecialEvent, EventID::Mirror);
    // With a single shelf, `front` and `back` would be the same one.
    ASSERT_GT(shelves.size(), 1u);
    EXPECT_NE(shelves.front().mode, "PvP");
    Publish(shelves.back(), "Mirror-lost", false);
    // The chosen event adds a third validation to PvP and Coop. Only this one fails, which leaves
    // 2 of 3.
    EXPECT_TRUE(Results().starts_with("2/3\n"));
    EXPECT_TRUE(complaint.ends_with("404! - Mirror-lost")) << complaint;
}

TEST_F(PlayTests, PlayDuelFromMenuAndBack) {
    game.frameSeconds = 0.05;
    EXPECT_EQ(Results("PlayDuel"), "1/1\nPass - PlayDuel\n");
    EXPECT_EQ(engine::SceneManager::ActiveName(), "StandardMenu");
    // The playtest must not leave a changed speed behind for whatever runs after it.
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_EQ(NbPlayTests::Utils::ExitCode(), 0);
}

TEST_F(PlayTests, FailWithoutCloud) {
    // An unreachable database must not look like lost recordings, so the complaint has to name the
    // connection and not a 404.
    services::Database::Instance().faults.error = "no connection";
    EXPECT_TRUE(Results().starts_with("0/2"));
    EXPECT_NE(complaint.find("Not reachable"), std::string::npos);
    EXPECT_EQ(complaint.find("404"), std::string::npos);
}

} // namespace
