#include "engine/window/CardDisplay.h"
#include "engine/window/MemoryDisplay.h"

#include <SDL.h>
#include <filesystem>

namespace engine {

/// Looks for the card's device file. Asking the drivers could load an emulated card, which is slow.
static bool HasGraphicsCard() {
    std::error_code missing;
    for (const auto& device : std::filesystem::directory_iterator("/dev/dri", missing))
        if (device.path().filename().string().starts_with("render")) return true;
    return std::filesystem::exists("/dev/nvidiactl", missing) || std::filesystem::exists("/dev/dxg", missing);
}

std::unique_ptr<Display> Display::Open(SDL_Window* window) {
    const char* wish = SDL_GetHint(SDL_HINT_RENDER_DRIVER); // the player's choice takes precedence
    if (wish != nullptr ? std::string_view(wish) != "software" : HasGraphicsCard()) {
        auto card = std::make_unique<CardDisplay>(window);
        if (wish != nullptr || !card->IsImitated()) return card; // a virtual machine may have the device without a card
    }
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    if (SDL_GetWindowSurface(window) != nullptr) return std::make_unique<MemoryDisplay>(window);
    return std::make_unique<CardDisplay>(window); // this desktop doesn't accept pixels from memory
}

} // namespace engine
