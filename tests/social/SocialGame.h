#pragma once

#include "game/persistence/record/fields/FriendFields.h"
#include "game/social/friends/NbPhotonFriends.h"
#include "tests/support/GameDriver.h"

/// What a player does on the Social page, by taps.
namespace SocialGame {

NbPhotonFriends& Friends();
FriendFields& Record();
const std::string& OwnId();

/// Takes the name in the cloud, as the form does.
void TakeName(GameDriver& game, const std::string& name);
void OpenPage(GameDriver& game);
/// Plays until an object is on the screen.
void Await(GameDriver& game, const std::string& path, double atMostSeconds = 30);
/// The same for a label that contains this text.
void AwaitText(GameDriver& game, const std::string& text, double atMostSeconds = 30);
/// Plays until the row of this player says so; with an empty status, until it is gone.
void AwaitRow(GameDriver& game, const std::string& name, const std::string& status, double atMostSeconds = 30);

void TypeAndAdd(GameDriver& game, const std::string& text);
void OpenPopup(GameDriver& game, const std::string& name);
/// From the row to the last "Yes".
void Remove(GameDriver& game, const std::string& name);

/// Saves what is on the screen, if KORVANE_PICTURES names a folder.
void Picture(GameDriver& game, const std::string& name);

} // namespace SocialGame
