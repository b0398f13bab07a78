#include "services/links/Links.h"

#include "engine/core/Log.h"
#include "engine/window/Window.h"
#include "services/eventlog/EventLog.h"

#include <SDL_error.h>
#include <SDL_misc.h>

void services::Links::Open(const std::string& address) {
    EventLog::Write("link", address);
    if (engine::Window::IsOpen() && SDL_OpenURL(address.c_str()) != 0)
        engine::Log::Warning("Nothing opens {}: {}", address, SDL_GetError());
}
