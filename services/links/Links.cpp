#include "services/links/Links.h"

#include "engine/core/Log.h"
#include "engine/window/Window.h"
#include "services/eventlog/EventLog.h"

#include <SDL_error.h>
#include <SDL_misc.h>
#include <algorithm>

void services::Links::Open(const std::string& address) {
    constexpr std::string_view allowed[] = {"https://", "mailto:", "market://"};
    if (std::none_of(std::begin(allowed), std::end(allowed), [&](std::string_view scheme) { return address.starts_with(scheme); })) {
        engine::Log::Warning("This is no link for a game: {}", address);
        return;
    }
    EventLog::Write("link", address);
    if (engine::Window::IsOpen() && SDL_OpenURL(address.c_str()) != 0)
        engine::Log::Warning("Nothing opens {}: {}", address, SDL_GetError());
}
