#pragma once

#include "game/persistence/record/UserData.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

enum class ShopSectionType;

/// Buys things in a running game.
namespace Shopping {

inline bool IsShown(std::string_view path) {
    const engine::SceneObject* found = engine::SceneManager::FindObject(path);
    return found != nullptr && found->IsActive();
}

/// Opens the shop at a section, and waits until it has stopped scrolling.
void GoTo(GameDriver& game, ShopSectionType section);
/// Waits until this object is shown, and taps it.
void TapOnceOpen(GameDriver& game, const char* path);
/// Turns the home page's carousel to this item, and taps it.
void TapInCarousel(GameDriver& game, const std::string& item);
/// Advances the game's clock, and gives the menu time to notice.
void PassHours(GameDriver& game, double hours);
/// Saves a picture if KORVANE_PICTURES names a folder.
void Picture(const GameDriver& game, const std::string& name);
/// Waits for the store's dialog and answers it.
void AnswerStore(GameDriver& game, bool buys = true);
/// Waits for the thank-you and closes it, which grants the order.
void CloseThanks(GameDriver& game);
/// Closes the popup that lists goods.
void CloseReward(GameDriver& game);
/// Buys a product, confirms the store's dialog, and closes the window that thanks the player.
void Buy(GameDriver& game, const std::string& productId);
/// Waits for the menu's popup, closes it, and returns its text.
std::string ReadPopup(GameDriver& game);

} // namespace Shopping
