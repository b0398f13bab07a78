/*
 * Shows and closes notifications through blocking D-Bus calls. `Show` checks and escapes its
 * texts, appends the arguments of "Notify" and returns the id from the reply, which `Close` takes
 * later. Both send through `SendOnSessionBus`, which opens a connection for each call and logs
 * failures instead of throwing.
 */
#include "services/notifications/DesktopNotices.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

#include <dbus/dbus.h>
#include <memory>

namespace services {
namespace {

using BusMessage = std::unique_ptr<DBusMessage, decltype(&dbus_message_unref)>;

// The returned pointer owns the message and gives up its reference at the end.
BusMessage NotificationsCall(const char* method) {
    constexpr const char* service = "org.freedesktop.Notifications";
    return {dbus_message_new_method_call(service, "/org/freedesktop/Notifications", service, method),
            &dbus_message_unref};
}

/// Returns the reply, or null if there is none.
BusMessage SendOnSessionBus(const BusMessage& call) {
    constexpr int timeoutMs = 5000;
    DBusError error = DBUS_ERROR_INIT;
    BusMessage reply(nullptr, &dbus_message_unref);
    // A private connection belongs to this call alone. A shared one must not be closed by its
    // users.
    if (DBusConnection* bus = dbus_bus_get_private(DBUS_BUS_SESSION, &error)) {
        // By default, libdbus ends the whole process when the session bus disconnects.
        dbus_connection_set_exit_on_disconnect(bus, false);
        reply.reset(dbus_connection_send_with_reply_and_block(bus, call.get(), timeoutMs, &error));
        // A private connection has to be closed before its last reference is dropped.
        dbus_connection_close(bus);
        dbus_connection_unref(bus);
    }
    // Covers both a failed connection and a failed call, since both fill in `error`.
    if (dbus_error_is_set(&error)) engine::Log::Warning("Can't use the desktop's notifications: {}", error.name);
    dbus_error_free(&error);
    return reply;
}

/// Escapes a notification's body, which the desktop interprets as markup.
std::string EscapeMarkup(const std::string& text) {
    using engine::text::Replace;
    // The ampersand has to come first. Otherwise the one in a new "&lt;" would be escaped again,
    // to "&amp;lt;".
    return Replace(Replace(Replace(text, "&", "&amp;"), "<", "&lt;"), ">", "&gt;");
}

} // namespace

std::uint32_t DesktopNotices::Show(const std::string& title, const std::string& body,
                                   const std::filesystem::path& iconFile) {
    const std::string markup = EscapeMarkup(body);
    std::error_code unknown;
    // D-Bus strings must be valid UTF-8, but a path may hold any bytes. Such a path, like a
    // missing file, leads to the named icon of the desktop's theme.
    const bool hasIcon = std::filesystem::exists(iconFile, unknown) && dbus_validate_utf8(iconFile.c_str(), nullptr);
    const char* icon = hasIcon ? iconFile.c_str() : "applications-games";
    const char *application = "Korvane", *summary = title.c_str(), *text = markup.c_str();
    if (!dbus_validate_utf8(summary, nullptr) || !dbus_validate_utf8(text, nullptr)) return 0;
    // Zero asks for a new notification instead of replacing one, and the timeout of -1 leaves the
    // duration to the desktop.
    const dbus_uint32_t replacesNone = 0;
    const dbus_int32_t defaultTimeout = -1;

    const BusMessage call = NotificationsCall("Notify");
    DBusMessageIter arguments, list;
    // The order and the types from here on are the signature of "Notify": application, replaced
    // id, icon, summary, body, actions, hints, timeout.
    dbus_message_iter_init_append(call.get(), &arguments);
    dbus_message_iter_append_basic(&arguments, DBUS_TYPE_STRING, &application);
    dbus_message_iter_append_basic(&arguments, DBUS_TYPE_UINT32, &replacesNone);
    for (const char* each : {icon, summary, text}) dbus_message_iter_append_basic(&arguments, DBUS_TYPE_STRING, &each);
    // Even an empty array must state the type of its elements, or the signature wouldn't match.
    for (const char* element : {"s", "{sv}"}) { // neither actions nor hints
        dbus_message_iter_open_container(&arguments, DBUS_TYPE_ARRAY, element, &list);
        dbus_message_iter_close_container(&arguments, &list);
    }
    dbus_message_iter_append_basic(&arguments, DBUS_TYPE_INT32, &defaultTimeout);

    // Stays 0 if there is no reply or it holds no id.
    dbus_uint32_t id = 0;
    if (const BusMessage reply = SendOnSessionBus(call))
        dbus_message_get_args(reply.get(), nullptr, DBUS_TYPE_UINT32, &id, DBUS_TYPE_INVALID);
    return id;
}

void DesktopNotices::Close(std::uint32_t id) {
    const BusMessage call = NotificationsCall("CloseNotification");
    dbus_message_append_args(call.get(), DBUS_TYPE_UINT32, &id, DBUS_TYPE_INVALID);
    // Waits for the reply but drops it, so a failure shows only in the log.
    SendOnSessionBus(call);
}

} // namespace services
