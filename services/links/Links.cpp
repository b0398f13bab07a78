/*
 * Hands an address to the system if it begins with one of the allowed schemes, and logs a warning
 * otherwise. `OpenFromText` applies a narrower check first and then goes through `Open`, so both
 * leave the same entry in the event log.
 */
#include "services/links/Links.h"

#include "engine/core/Log.h"
#include "engine/window/Window.h"
#include "services/eventlog/EventLog.h"

#include <SDL_error.h>
#include <SDL_misc.h>
#include <algorithm>
#include <iterator>
#include <string_view>

namespace services {

namespace {
constexpr std::string_view allowed[] = {"https://", "mailto:",
                                        // the stores
                                        "market://", "amzn://", "samsungapps://", "appmarket://", "miui://",
                                        "oppomarket://", "lenovoappstore://", "asusappstore://", "nvidiashield://",
                                        "ms-windows-store://", "zalo://"};
}

void Links::Open(const std::string& address) {
    const auto begins = [&](std::string_view scheme) { return address.starts_with(scheme); };
    if (std::none_of(std::begin(allowed), std::end(allowed), begins)) {
        engine::Log::Warning("Refused to open an unsupported kind of link: {}", address);
        return;
    }
    // Written before the window is checked, so the event appears even if nothing opens.
    EventLog::Write("link", address);
    // The warning names only the scheme, for example "mailto", and not the rest of the address.
    if (engine::Window::IsOpen() && SDL_OpenURL(address.c_str()) != 0)
        engine::Log::Warning("Can't open links that begin with {}: {}", address.substr(0, address.find(':')),
                             SDL_GetError());
}

// Store addresses are refused here, although `Open` allows them.
void Links::OpenFromText(const std::string& address) {
    if (address.starts_with("https://") || address.starts_with("mailto:")) Open(address);
    else engine::Log::Warning("Refused to open {}. Texts may only link to https pages and mails.", address);
}

} // namespace services
