#pragma once

#include "game/persistence/record/fields/FriendFields.h"
#include "game/social/friends/NbPhotonFriends.h"
#include "tests/support/GameDriver.h"

/// Uses the Social page as a player does.
namespace SocialGame {

NbPhotonFriends& Friends();
FriendFields& Record();
const std::string& OwnId();

/// Registers the player's name in the cloud, as the settings do.
void TakeName(GameDriver& game, const std::string& name);
void OpenPage(GameDriver& game);
/// Plays until the object exists and is active.
void Await(GameDriver& game, const std::string& path, double atMostSeconds = 30);
/// Plays until a label that contains this text is on the screen.
void AwaitText(GameDriver& game, const std::string& text, double atMostSeconds = 30);
/// Plays until this player's row shows `status`. If `status` is empty, plays until the row has gone.
void AwaitRow(GameDriver& game, const std::string& name, const std::string& status, double atMostSeconds = 30);

void TypeAndAdd(GameDriver& game, const std::string& text);
void OpenPopup(GameDriver& game, const std::string& name);
/// Removes a friend or a request, and confirms the dialog.
void Remove(GameDriver& game, const std::string& name);

/// Saves a picture if KORVANE_PICTURES names a folder.
void Picture(GameDriver& game, const std::string& name);

} // namespace SocialGame
