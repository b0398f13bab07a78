#include "game/device/system/SystemFontChecker.h"
#include "game/device/system/ThemeDetector.h"
#include "tests/testers/TestersGame.h"

#include <dbus/dbus.h>
#include <gtest/gtest.h>
#include <thread>

namespace {

/// Simulates a dark desktop with large, bold letters.
class DarkDesktop {
public:
    DarkDesktop() : bus(dbus_bus_get_private(DBUS_BUS_SESSION, nullptr)) {
        if (bus == nullptr) throw std::runtime_error("There is no session bus");
        dbus_bus_request_name(bus, "org.freedesktop.portal.Desktop", DBUS_NAME_FLAG_DO_NOT_QUEUE, nullptr);
        thread = std::jthread([this](const std::stop_token& stop) {
            while (!stop.stop_requested() && dbus_connection_read_write(bus, 10))
                while (DBusMessage* message = dbus_connection_pop_message(bus)) {
                    Answer(message);
                    dbus_message_unref(message);
                }
        });
    }
    ~DarkDesktop() {
        thread = {};
        dbus_connection_close(bus);
        dbus_connection_unref(bus);
    }

private:
    /// The reply to the portal's older `Read` method has its value in two nested variants.
    static void Pack(DBusMessage* reply, int type, const char* signature, const void* value) {
        DBusMessageIter message, outer, inner;
        dbus_message_iter_init_append(reply, &message);
        dbus_message_iter_open_container(&message, DBUS_TYPE_VARIANT, "v", &outer);
        dbus_message_iter_open_container(&outer, DBUS_TYPE_VARIANT, signature, &inner);
        dbus_message_iter_append_basic(&inner, type, value);
        dbus_message_iter_close_container(&outer, &inner);
        dbus_message_iter_close_container(&message, &outer);
    }
    void Answer(DBusMessage* question) {
        const char *group = nullptr, *key = nullptr;
        if (!dbus_message_is_method_call(question, "org.freedesktop.portal.Settings", "Read") ||
            !dbus_message_get_args(question, nullptr, DBUS_TYPE_STRING, &group, DBUS_TYPE_STRING, &key,
                                   DBUS_TYPE_INVALID))
            return;
        const dbus_uint32_t dark = 1;
        const double scale = 1.25;
        const char* font = "Cantarell Bold 11";
        DBusMessage* reply = dbus_message_new_method_return(question);
        const std::string asked = fmt::format("{} {}", group, key);
        if (asked == "org.freedesktop.appearance color-scheme") Pack(reply, DBUS_TYPE_UINT32, "u", &dark);
        if (asked == "org.gnome.desktop.interface text-scaling-factor") Pack(reply, DBUS_TYPE_DOUBLE, "d", &scale);
        if (asked == "org.gnome.desktop.interface font-name") Pack(reply, DBUS_TYPE_STRING, "s", &font);
        dbus_connection_send(bus, reply, nullptr);
        dbus_message_unref(reply);
    }

    DBusConnection* bus;
    std::jthread thread;
};

// This test must never reach a developer's real desktop, so CTest runs it in dbus-run-session and sets the variable.
TEST(DesktopPortal, ReportsAppearanceOnAPrivateBus) {
    if (std::getenv("KORVANE_PRIVATE_BUS") == nullptr) GTEST_SKIP() << "DesktopPortal.ReportsAppearance runs this";
    const DarkDesktop desktop;
    TestersGame game;
    static bool isChecked = false;
    ThemeDetector::OnThemeChange.Subscribe(+[](ThemeDetector::SystemTheme) { isChecked = true; });
    SROptions::Set("DetectDesktopLook", true);
    while (!isChecked) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        game.PlayFrames();
    }
    EXPECT_EQ(SROptions::Get<std::string>("DesktopLook"), "DARK, letters Large (x 1.25), bold");
}

} // namespace
