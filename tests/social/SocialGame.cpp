/*
 * Helpers shared by the social tests, which steer the game by object paths and wait for its
 * answers. Most take the test's GameDriver and return once a condition holds or a fixed pause is
 * over. Friends, Record and OwnId return references into the running game's singletons, so they
 * show its current state.
 */
#include "tests/social/SocialGame.h"

#include "game/persistence/record/UserData.h"
#include "game/social/names/NameChoice.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

namespace SocialGame {

NbPhotonFriends& Friends() { return *NbPhotonFriends::Instance(); }
FriendFields& Record() { return UserData::Instance()->userDataInfo.friends; }
const std::string& OwnId() { return UserData::Instance()->PhotonUserID(); }

void TakeName(GameDriver& game, const std::string& name) {
    // The issue's text is only fetched when the check fails, so an empty optional is never read
    // here.
    NameChoice::Apply(name, false, [](const std::optional<LocText>& issue) { EXPECT_FALSE(issue) << issue->Get(); });
    game.WaitUntil([&] { return UserData::Instance()->Nickname() == name; }, 60, "the name");
}

void OpenPage(GameDriver& game) {
    game.Wait(1);
    game.Tap("SocialTab");
    game.Wait(0.8);
}

void Await(GameDriver& game, const std::string& path, double atMostSeconds) {
    game.WaitUntil([&] { return engine::SceneManager::FindObject(path) != nullptr; }, atMostSeconds, path);
}

void AwaitText(GameDriver& game, const std::string& text, double atMostSeconds) {
    game.WaitUntil([&] { return NbPlayTests::FindText(text) != nullptr; }, atMostSeconds, text);
}

void AwaitRow(GameDriver& game, const std::string& name, const std::string& status, double atMostSeconds) {
    const std::string row = "Row of " + name;
    // A missing row counts as an empty status, so waiting for an empty status also succeeds when
    // there is no row at all.
    const auto shown = [&] { return engine::SceneManager::FindObject(row) ? game.TextOf(row + "/Who/Detail") : ""; };
    game.WaitUntil([&] { return shown() == status; }, atMostSeconds, row + ": " + status);
    game.PlayFrames(2);
}

void TypeAndAdd(GameDriver& game, const std::string& text) {
    // The field is tapped first so that the typed text goes into it.
    game.Tap("FriendName");
    game.Type(text);
    game.Tap("AddFriend");
}

void OpenPopup(GameDriver& game, const std::string& name) {
    // A popup still closing from the step before could get in the way of the tap, so it has to be
    // gone first. This lets callers open one popup right after another.
    game.WaitUntil([] { return !engine::SceneManager::FindObject("FriendPopup(Clone)"); }, 30,
                   "the last popup to close");
    game.Tap("Row of " + name);
    game.Wait(0.5);
}

void Remove(GameDriver& game, const std::string& name) {
    OpenPopup(game, name);
    game.Tap("Answers/Remove");
    game.Wait(0.5);
    game.Tap("Popup/Frame/Buttons/Cancel");
}

void Picture(GameDriver& game, const std::string& name) {
    // Pictures are saved only when the environment variable names a folder; otherwise the call
    // does nothing. The name "board" becomes board.png in that folder.
    if (const char* folder = std::getenv("KORVANE_PICTURES"))
        game.SavePicture(std::filesystem::path(folder) / (name + ".png"));
}

} // namespace SocialGame
