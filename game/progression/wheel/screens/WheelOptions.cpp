// No screen of the menu offers the wheel. Testers can spin it with sample prizes, which aren't given.

#include "game/core/testers/Option.h"
#include "game/device/AudioManager.h"
#include "game/progression/wheel/screens/RouletteWheel.h"
#include "game/ui/effects/Celebration.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"

#include <fmt/core.h>

namespace {

// Opens the wheel's window and fills it with samples. The prize is only named on the screen.
void ShowSampleWheel() {
    const engine::Ref<engine::SceneObject> window = StandardUIController::Instance()->OpenWindow("wheel/Window");
    // The wheel calls this after the spin, when `ShowSampleWheel` has long returned, so it
    // captures the window by value.
    const auto namePrize = [window](const RouletteEntry& prize) {
        const Parts content(*window, "Frame/Content");
        // A prize without an ID is named by its type: the samples give "250 x coin", but "1 x
        // GoldChest" for the chest.
        content.Text("Result",
                     LocText::Final(fmt::format("{} x {}", prize.amount, prize.id.empty() ? prize.type : prize.id)));
        content.Get<Celebration>("Celebration").Play();
        AudioManager::PlaySFX("UI_Reward");
    };
    // The values are `uid`, `type`, `id`, `amount`, `weight` and `color`. Seven prizes for eight
    // wedges mean that at least one appears twice.
    window->GetComponent<RouletteWheel>()->Configure({{1, "coin", "", 250, 10, "blue"},
                                                      {2, "gem", "", 10, 8, "purple"},
                                                      {3, "trophy", "", 20, 6, "green"},
                                                      {4, "eventticket", "", 2, 6, "yellow"},
                                                      {5, "card", "3", 5, 8, "orange"},
                                                      {6, "cardrandom", "Epic", 2, 5, "pink"},
                                                      {7, "chest", "GoldChest", 1, 5, "red"}},
                                                     namePrize);
}

// The window opens through `StandardUIController`, so the option depends on the main menu being
// active.
const testers::Action showWheelAction{
    "Screens", "ShowWheel", &ShowSampleWheel, {.needs = &StandardUIController::MainMenuActive, .closes = true}};

} // namespace
