#pragma once

#include "game/persistence/record/UserData.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

enum class ShopSectionType;

/// A customer's steps in a game that was started.
namespace Shopping {

inline bool IsShown(std::string_view path) {
    const engine::SceneObject* found = engine::SceneManager::FindObject(path);
    return found != nullptr && found->IsActive();
}

/// Turns to the shop and lets it come to rest on a section.
void GoTo(GameDriver& game, ShopSectionType section);
/// Waits until it has opened, then taps it.
void TapOnceOpen(GameDriver& game, const char* path);
/// Turns the home page's carousel to this item, and taps it.
void TapInCarousel(GameDriver& game, const std::string& item);
/// The game's clock leaps, and the menu notices.
void PassHours(GameDriver& game, double hours);
/// Below the folder that KORVANE_PICTURES names, if it names one.
void Picture(const GameDriver& game, const std::string& name);
/// Waits for the store's dialog and answers it.
void AnswerStore(GameDriver& game, bool buys = true);
/// Waits for the thank-you and closes it, which grants the order.
void CloseThanks(GameDriver& game);
/// Closes the popup that lists goods.
void CloseReward(GameDriver& game);
/// From the tap to the grant.
void Buy(GameDriver& game, const std::string& productId);
/// What the menu's popup says, once it has opened; then closes it.
std::string ReadPopup(GameDriver& game);

} // namespace Shopping
