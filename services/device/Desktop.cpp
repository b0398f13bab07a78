#include "services/device/Desktop.h"

#include "engine/core/Task.h"
#include "engine/scene/Loop.h"

#include <cstdlib>
#include <dbus/dbus.h>
#include <variant>
#include <vector>

namespace services {
namespace {

constexpr int portalLimitMs = 1000;

using PortalValue = std::variant<std::monostate, std::uint32_t, double, std::string>;
using BusMessage = std::unique_ptr<DBusMessage, decltype(&dbus_message_unref)>;

PortalValue UnpackSetting(DBusMessageIter place) {
    DBusBasicValue basic{};
    const int type = dbus_message_iter_get_arg_type(&place);
    if (type == DBUS_TYPE_VARIANT) {
        DBusMessageIter inner;
        dbus_message_iter_recurse(&place, &inner);
        return UnpackSetting(inner);
    }
    if (type != DBUS_TYPE_UINT32 && type != DBUS_TYPE_DOUBLE && type != DBUS_TYPE_STRING) return {};
    dbus_message_iter_get_basic(&place, &basic);
    if (type == DBUS_TYPE_UINT32) return basic.u32;
    return type == DBUS_TYPE_DOUBLE ? PortalValue(basic.dbl) : PortalValue(std::string(basic.str));
}

PortalValue ReadSetting(DBusConnection* bus, const char* group, const char* key) {
    const BusMessage question(dbus_message_new_method_call("org.freedesktop.portal.Desktop",
                                                           "/org/freedesktop/portal/desktop",
                                                           "org.freedesktop.portal.Settings", "Read"),
                              &dbus_message_unref);
    dbus_message_append_args(question.get(), DBUS_TYPE_STRING, &group, DBUS_TYPE_STRING, &key, DBUS_TYPE_INVALID);
    const BusMessage answer(dbus_connection_send_with_reply_and_block(bus, question.get(), portalLimitMs, nullptr),
                            &dbus_message_unref);
    DBusMessageIter first;
    return answer && dbus_message_iter_init(answer.get(), &first) ? UnpackSetting(first) : PortalValue();
}

Desktop::Look ReadLook(const std::string& busAddress) {
    Desktop::Look look;
    DBusConnection* bus = busAddress.empty() ? nullptr : dbus_connection_open_private(busAddress.c_str(), nullptr);
    if (bus == nullptr) return look;
    if (dbus_bus_register(bus, nullptr)) {
        constexpr std::uint32_t prefersDark = 1;
        look.isDark = ReadSetting(bus, "org.freedesktop.appearance", "color-scheme") == PortalValue(prefersDark);
        const PortalValue scale = ReadSetting(bus, "org.gnome.desktop.interface", "text-scaling-factor");
        if (const auto* factor = std::get_if<double>(&scale)) look.fontScale = static_cast<float>(*factor);
        const PortalValue font = ReadSetting(bus, "org.gnome.desktop.interface", "font-name");
        if (const auto* name = std::get_if<std::string>(&font)) look.isFontBold = name->find(" Bold") != name->npos;
    }
    dbus_connection_close(bus);
    dbus_connection_unref(bus);
    return look;
}

Desktop::Look knownLook;
std::optional<engine::TaskOf<Desktop::Look>> lookOnItsWay;
std::vector<std::function<void()>> waitingForLook;

void DeliverLook() {
    if (!lookOnItsWay || !lookOnItsWay->IsDone()) return;
    if (lookOnItsWay->Succeeded()) knownLook = lookOnItsWay->Result();
    lookOnItsWay.reset();
    for (const auto& done : std::exchange(waitingForLook, {})) done();
}

const bool deliversLook = (engine::Loop::Add(engine::Loop::Phase::Messages, &DeliverLook), true);

} // namespace

const Desktop::Look& Desktop::Known() { return knownLook; }

void Desktop::Ask(std::function<void()> done) {
    if (done) waitingForLook.push_back(std::move(done));
    if (lookOnItsWay) return;
    const char* address = std::getenv("DBUS_SESSION_BUS_ADDRESS"); // without an address, libdbus would start a bus
    lookOnItsWay =
        engine::TaskOf<Look>::Run([bus = std::string(address != nullptr ? address : "")] { return ReadLook(bus); });
}

} // namespace services
