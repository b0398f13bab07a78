#pragma once

#include <map>
#include <string>

/// Another app from the same developer.
struct GameLink {
    std::string AppName; ///< The name in analytics and on the cross-promotion screen.
    std::string storePage;
};

/// Opens the store page of an app that an ad advertises.
namespace GameLinking {

/// The apps, by the names that the layouts of ads use. There are none, so this is empty until a tester adds a sample.
inline std::map<std::string, GameLink> AppDict;

/// Whether the store's sheet is open, which covers the lowest fifth of the screen. Desktops have no such sheet, so only
/// testers set this.
inline bool iOSPopupOpen = false;
/// Logs whether this touch, in pixels from the bottom left, is outside the sheet.
void HandleTouch(float x, float y);

/// Opens the app's store page and reports the click. Does nothing if there is no such app.
void ToGame(const std::string& game, const std::string& adType);

} // namespace GameLinking
