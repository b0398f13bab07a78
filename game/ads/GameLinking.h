#pragma once

#include <map>
#include <string>

/// Another app of ours.
struct GameLink {
    std::string AppName; ///< As analytics and the cross-promotion screen call it.
    std::string storePage;
};

/// Leads from an ad to the store page of the app that it advertises.
namespace GameLinking {

/// By the names that the layouts of ads use. We have no other app, so it is empty until a tester adds a sample.
inline std::map<std::string, GameLink> AppDict;

/// The store's sheet covers the lowest fifth of the screen. Desktops have none, so only testers set it.
inline bool iOSPopupOpen = false;
/// Says in the log whether this touch, in pixels from the bottom left, lies beside the sheet and so closes it.
void HandleTouch(float x, float y);

/// Opens the page and reports the click. Does nothing for an app that isn't linked.
void ToGame(const std::string& game, const std::string& adType);

} // namespace GameLinking
