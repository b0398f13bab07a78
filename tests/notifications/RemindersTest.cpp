/*
 * Checks how the game plans reminders, asks for permission and hands them to the desktop, without
 * touching the real session. The fixture points PATH and XDG_RUNTIME_DIR at a temporary folder
 * whose scripts write down each call, so tests read the timers from that log. Time moves by
 * advancing the test's clock. The last test adds a listener on a private bus, which plays the
 * desktop and collects the texts that arrive.
 */
#include "engine/platform/Files.h"
#include "engine/platform/FolderLock.h"
#include "engine/platform/Folders.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/testers/SROptions.h"
#include "game/notifications/MissYouReminders.h"
#include "game/notifications/NotificationsManager.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/eventlog/EventLog.h"
#include "services/notifications/NoticeCourier.h"
#include "services/notifications/NoticeFiles.h"
#include "tests/support/GameDriver.h"
#include "tests/support/NbPlayTests.h"

#include <dbus/dbus.h>
#include <gtest/gtest.h>
#include <thread>

namespace {

namespace fs = std::filesystem;
using services::Notifications;
using Texts = std::vector<std::string>;

/// Replaces the session's systemd with scripts that log how they are called.
class Reminders : public testing::Test {
protected:
    Reminders() {
        session = engine::Folders::Temporary() / "session";
        engine::WriteFile(session / "systemd/private", "");
        for (const char* program : {"systemd-run", "systemctl"}) {
            // Appends the program's name without its folder, followed by its arguments, as one
            // line of `calls`. The script needs nothing but the shell itself, since PATH will
            // contain no other programs.
            engine::WriteFile(session / program, "#!/bin/sh\necho \"${0##*/} $*\" >> \"$XDG_RUNTIME_DIR/calls\"\n");
            fs::permissions(session / program, fs::perms::owner_all);
        }
        // The environment has to be replaced before StartGame, so that the game finds the scripts
        // and not the real programs.
        setenv("XDG_RUNTIME_DIR", session.c_str(), true);
        setenv("PATH", session.c_str(), true);
        Notifications::Instance().setsTimerWithoutWindow = true;
        game.StartGame();
    }

    void SayYes() {
        // The request opens the dialog that the next line answers, so this works only while the
        // player hasn't been asked yet.
        NotificationsManager::Instance()->RequestNotificationPermissions();
        NativeDialog::PressYes();
    }
    static void RemindIn(double seconds, const std::string& type, const std::string& body = "Text") {
        NotificationsManager::ScheduleNotification(seconds, {.type = type, .body = LocText::Final(body)});
    }
    /// Closes and reopens the notifications, as restarting the game does.
    static void Reopen() {
        Notifications::Instance().Close();
        Notifications::Instance().Open(true);
    }
    std::string Calls() const { return engine::ReadFile(session / "calls").bytes; }
    // Returns the log from the last systemd-run on. If there was none, rfind finds nothing and
    // substr throws, which fails the test.
    std::string LastTimer() const { return Calls().substr(Calls().rfind("systemd-run")); }
    // Builds the argument as it appears in the log, counted from the clock's present time. Tests
    // must call it before they advance the clock if they mean a time planned earlier.
    static std::string CalendarIn(double seconds) {
        return engine::DateTime{engine::Clock::SystemUtcTicks()}.AddSeconds(seconds).Format(
            "--on-calendar=%Y-%m-%d %H:%M:%S UTC");
    }
    static std::map<std::string, double> HoursUntilEach() {
        // Dividing by 360, rounding and dividing by 10 gives hours with one decimal: 600 seconds
        // become 1.67, then 2, then 0.2. This hides the moments that pass while the test runs.
        // Reminders of the same type share one entry.
        std::map<std::string, double> hours;
        for (const auto& notice : Notifications::Instance().Scheduled())
            hours[notice.type] =
                std::round(engine::DateTime{notice.deliveryUtcTicks}.SecondsSince({engine::Clock::SystemUtcTicks()}) /
                           360) /
                10;
        return hours;
    }

    GameDriver game;
    fs::path session;
};

TEST_F(Reminders, AskOnceAndSetNoTimerIfRefused) {
    StartupCheck::showsWindows = true;
    // A reminder alone must not bring up the question. It appears only once the player has won
    // some matches.
    RemindIn(600, "Chest");
    game.Wait(5);
    EXPECT_EQ(NativeDialog::Current(), nullptr) << "a new player is left alone";
    UserData::Instance()->SetWinCount(3);
    game.WaitUntil(&NativeDialog::Current, 4);
    game.Wait(0.5);
    if (const char* pictures = std::getenv("KORVANE_PICTURES")) game.SavePicture(fs::path(pictures) / "reminders.png");
    NbPlayTests::ClickButtonWithText(game, "No, thanks");

    // The refusal has to survive a restart. Asking again then reports it at once, without a second
    // dialog.
    Reopen();
    int refusals = 0;
    NotificationsManager::Instance()->RequestNotificationPermissions({}, [&] { ++refusals; });
    game.PlayFrames(2);
    EXPECT_EQ(NativeDialog::Current(), nullptr);
    EXPECT_EQ(refusals, 1);
    EXPECT_EQ(HoursUntilEach()["Chest"], 0.2) << "the reminder must be kept, but without a timer";
    game.Quit();
    // Not a single call was logged, not even one for stopping a timer.
    EXPECT_EQ(Calls(), "");
}

TEST_F(Reminders, AreRefusedIfNoTimerCanBeSet) {
    // PATH holds only the session folder, so without this script there is no way to set a timer,
    // and the question would be pointless.
    fs::remove(session / "systemd-run");
    bool refused = false;
    NotificationsManager::Instance()->RequestNotificationPermissions({}, [&] { refused = true; });
    game.PlayFrames(2);
    EXPECT_TRUE(refused);
    EXPECT_EQ(NativeDialog::Current(), nullptr);
    Reopen();
    // The refusal came from the system and not from the player, so it must not be stored as the
    // player's answer.
    EXPECT_FALSE(services::NoticeFiles(engine::Folders::Data()).ReadAnswer()) << "another desktop may still ask";
}

TEST_F(Reminders, KeepOneTimerForTheEarliest) {
    NbGameManager::advancingDays = 3; // mustn't matter, since timers follow the device's clock
    SayYes();
    // This time comes from the game's clock, which runs three days ahead, and still has to mean 60
    // seconds from now on the device's clock.
    NotificationsManager::ScheduleNotification(NbGameManager::GetUtcNow().AddSeconds(60),
                                               {"Soon", {}, LocText::Final("Secret")});
    // Timers are set five seconds after the reminder, so 60 becomes 65 and 600 becomes 605. Both
    // are computed now, as CalendarIn would count from a later moment once the clock has advanced.
    const std::string soon = CalendarIn(65), later = CalendarIn(605);
    RemindIn(600, "Later");
    Reopen();
    EXPECT_NE(LastTimer().find(soon), std::string::npos) << Calls();
    // The arguments of a program can be read by others on the computer, so the reminder's text
    // must not be among them.
    EXPECT_EQ(Calls().find("Secret"), std::string::npos);

    // The clock passes the first reminder but not the second. The next timer must therefore be for
    // the second, while the first is logged once and dropped from the plan.
    engine::Clock::AdvanceForTest(61);
    game.PlayFrames();
    Reopen();
    EXPECT_NE(LastTimer().find(later), std::string::npos) << Calls();
    EXPECT_EQ(std::ranges::count(services::EventLog::Entries(), "Soon", &services::EventLog::Entry::name), 1);
    EXPECT_FALSE(HoursUntilEach().contains("Soon"));
}

TEST_F(Reminders, CountFromLastVisit) {
    auto& settings = NbGameManager::settings;
    settings.showNightNotifs = settings.showEveningNotifs = settings.showLunchNotifs = true;
    SayYes();
    const engine::DateTime now = NbGameManager::GetUtcNow();
    // Moves the clock to 17:20 on the next day, so the expected hours don't depend on when the
    // test is run.
    engine::Clock::AdvanceForTest(now.Midnight().AddDays(1).AddMinutes(17 * 60 + 20).SecondsSince(now));
    // Pausing counts as leaving the game, and plans the reminders to return.
    game.Pause(true);
    EXPECT_EQ(HoursUntilEach(), (std::map<std::string, double>{{"MISSYOU_NOTIFICATION_ID_1", 26.4},
                                                               {"MISSYOU_NOTIFICATION_ID_2", 48},
                                                               {"MISSYOU_NOTIFICATION_ID_3", 72},
                                                               {"MISSYOU_NOTIFICATION_ID_4", 96}}));
    SROptions::Press("UseTwelveTips");
    auto hours = HoursUntilEach();
    EXPECT_EQ(Notifications::Instance().Scheduled().size(), 12u);
    // Counted from 17:20, these are about 17:30, 20:30 and 12:30 on the next day.
    EXPECT_EQ(hours["NIGHT_NOTIFICATION_ID"], 0.2);
    EXPECT_EQ(hours["EVENING_NOTIFICATION_ID"], 3.2);
    EXPECT_EQ(hours["LUNCH_NOTIFICATION_ID"], 19.2);

    NotificationsManager::CancelAllNotifications();
    // It is now 18:00, so 17:30 has passed. The night reminder moves to the next day, 22 hours
    // ahead, and the evening one isn't planned at all.
    engine::Clock::AdvanceForTest(40 * 60);
    MissYouReminders::Schedule();
    hours = HoursUntilEach();
    EXPECT_EQ(hours["NIGHT_NOTIFICATION_ID"], 22);
    EXPECT_FALSE(hours.contains("EVENING_NOTIFICATION_ID"));
}

/// Receives notifications from the bus, as a desktop does.
class DesktopListener {
public:
    // The connection must be a private one, because libdbus doesn't allow a shared one to be
    // closed as the destructor does.
    DesktopListener() : bus(dbus_bus_get_private(DBUS_BUS_SESSION, nullptr)) {
        if (bus == nullptr) throw std::runtime_error("There is no session bus");
        dbus_bus_request_name(bus, "org.freedesktop.Notifications", DBUS_NAME_FLAG_DO_NOT_QUEUE, nullptr);
        thread = std::jthread([this](const std::stop_token& stop) {
            // Reading waits at most 10 milliseconds, so the thread soon notices a request to stop.
            // It also ends if the bus disconnects.
            while (!stop.stop_requested() && dbus_connection_read_write(bus, 10))
                while (DBusMessage* message = dbus_connection_pop_message(bus)) Take(message);
        });
    }
    ~DesktopListener() {
        // Assigning an empty thread asks the running one to stop and joins it. This must happen
        // before the connection that it uses is closed.
        thread = {};
        dbus_connection_close(bus);
        dbus_connection_unref(bus);
    }
    Texts Bodies() {
        // The thread may add a text at any moment, so the caller gets a copy made under the lock.
        const std::lock_guard guard(mutex);
        return bodies;
    }

private:
    void Take(DBusMessage* call) {
        // Other messages, such as the bus's own signals, are only released at the end.
        if (dbus_message_has_member(call, "Notify") && dbus_message_has_signature(call, "susssasa{sv}i")) {
            const char *skipped = nullptr, *icon = nullptr, *body = nullptr;
            dbus_uint32_t id = 0;
            // Reads the arguments up to the body and leaves the rest. `skipped` takes both the
            // program's name and the title. The strings belong to the message, so the body is
            // copied before the message is released.
            dbus_message_get_args(call, nullptr, DBUS_TYPE_STRING, &skipped, DBUS_TYPE_UINT32, &id, DBUS_TYPE_STRING,
                                  &icon, DBUS_TYPE_STRING, &skipped, DBUS_TYPE_STRING, &body, DBUS_TYPE_INVALID);
            const std::lock_guard guard(mutex);
            bodies.emplace_back(fs::exists(icon) ? body : "without the game's icon");
            // The number of texts so far serves as the notification's id. It starts at 1, as 0
            // isn't a valid id.
            id = static_cast<dbus_uint32_t>(bodies.size());
            DBusMessage* reply = dbus_message_new_method_return(call);
            dbus_message_append_args(reply, DBUS_TYPE_UINT32, &id, DBUS_TYPE_INVALID);
            // This only queues the reply. The next dbus_connection_read_write in the thread sends
            // it.
            dbus_connection_send(bus, reply, nullptr);
            dbus_message_unref(reply);
        }
        dbus_message_unref(call);
    }

    DBusConnection* bus;
    std::mutex mutex;
    Texts bodies;
    std::jthread thread;
};

// This test must never reach a developer's real desktop, so CTest runs it in dbus-run-session and sets the variable.
TEST_F(Reminders, ReachDesktopOnceOnAPrivateBus) {
    if (std::getenv("KORVANE_PRIVATE_BUS") == nullptr) GTEST_SKIP() << "Reminders.ReachDesktop runs this";
    DesktopListener desktop;
    SayYes();
    // The markup characters are there on purpose: the desktop must show them as typed, so they
    // have to arrive escaped.
    RemindIn(100, "Chest", "Gold & <b>gems</b>");
    RemindIn(200, "Cancelled");
    RemindIn(1000, "Older");
    RemindIn(2000, "Newer", "Newer");
    NotificationsManager::CancelNotification("Cancelled");
    // The time for "Older", 1000 + 5 seconds from now. It becomes the next timer once the chest's
    // reminder has been shown and the cancelled one is gone.
    const std::string afterChest = CalendarIn(1005);
    game.Quit();

    // The steps add up: the courier runs at 50, 105, 305 and 3305 seconds. The list of texts grows
    // as well, so each expectation contains the earlier ones.
    const auto runAfter = [&](double seconds) {
        engine::Clock::AdvanceForTest(seconds);
        EXPECT_EQ(services::NoticeCourier::Run(), 0);
        return desktop.Bodies();
    };
    const std::string chest = "Gold &amp; &lt;b&gt;gems&lt;/b&gt;";
    EXPECT_EQ(runAfter(50), Texts{});
    EXPECT_EQ(runAfter(55), Texts{chest});
    EXPECT_NE(LastTimer().find(afterChest), std::string::npos) << Calls();
    // The cancelled reminder would have been due at 200 seconds, so at 305 nothing new may appear.
    EXPECT_EQ(runAfter(200), Texts{chest});
    // "Older" and "Newer" are both overdue by now, and only the newest of them is shown.
    EXPECT_EQ(runAfter(3000), (Texts{chest, "Newer"}));

    Notifications::Instance().Open(true);
    EXPECT_EQ(Notifications::Instance().Scheduled().size(), 4u + 1)
        << "only the reminders to come back and the exchange's are left";
    Notifications::Instance().Close();

    // The real program uses the real clock, by which the four reminders to return to the game are overdue.
    const fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "korvane";
    // The child process inherits this variable, which leads it to the test's data folder.
    setenv("KORVANE_NOTICES", engine::Folders::Data().c_str(), true);
    // The lock is held until the test ends, so the program has to deliver although a running game
    // occupies the folder.
    const engine::FolderLock minimisedGame(engine::Folders::Data());
    // Of the four overdue reminders one text appears, and the second run must not show anything
    // again.
    for (int run = 0; run < 2; ++run)
        EXPECT_EQ(std::system(fmt::format("'{}' --notices", program.string()).c_str()), 0);
    EXPECT_EQ(desktop.Bodies(), (Texts{chest, "Newer", "Sometimes it's better not to merge"}));
}

} // namespace
