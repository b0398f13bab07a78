#include "engine/ui/Label.h"
#include "engine/ui/widgets/TextInput.h"
#include "engine/window/Window.h"
#include "game/accounts/FirebaseAuthenticator.h"
#include "game/accounts/cloud/StorageController.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "game/core/testers/SROptions.h"
#include "game/liveops/grants/PushGrants.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/record/UserData.h"
#include "game/social/leaderboards/LeaderboardController.h"
#include "game/testers/profiles/TestProfiles.h"
#include "services/cloud/CloudApp.h"
#include "tests/social/SocialGame.h"
#include "tests/support/CloudPlayer.h"
#include "tests/support/RunningServer.h"
#include "tests/tour/Guide.h"

#include <gtest/gtest.h>
#include <thread>

using namespace SocialGame;

namespace {

/// A game on a server, with other players there.
class OnlineTour : public testing::TestWithParam<int> {
protected:
    OnlineTour() {
        setenv("KORVANE_SERVER", server->address.c_str(), 1);
        engine::Window::SetSize(Guide::defaultSize);
        game.emplace(GameDriver::Settings{.frameSeconds = 0.1});
        game->StartGame();
        TestProfiles::OverwriteLocalFiles("1000", 0);
        game->Wait(5);
        TakeName(*game, "Annika7");
    }

    CloudPlayer& Other(const std::string& name) {
        auto& player = others[name];
        if (!player) player = std::make_unique<CloudPlayer>(name);
        return *player;
    }
    /// Sends the player a friend request or a message from another player.
    void Write(const std::string& name, const std::string& node, const std::string& below, const std::string& json) {
        const std::string path = fmt::format("socials/{}/{}/{}{}", OwnId(), node, Other(name).id, below);
        ASSERT_EQ(Other(name).Write(path, json), services::Failure::None) << path;
    }
    void Befriend(const std::string& name) {
        Record().outgoingFriendRequests.push_back(Other(name).id);
        Write(name, "friendRequests", "", "1");
    }
    void GoOnline(const std::string& name) {
        Other(name).Write("socials/" + Other(name).id + "/onlineTimestamp",
                          std::to_string(NbGameManager::GetUtcNowTicks()));
    }
    /// Puts the player or somebody else onto the leaderboard, without any matches.
    void EnterBoard(const std::string& name, const std::string& trophies) {
        constexpr const char* deck = R"("c0":3,"c1":9,"c2":5,"c3":12,"c4":20,"l0":7,"l1":3,"l2":9)";
        const std::string path = LeaderboardController::GetHiscorePath(false) + '/';
        const std::string entry = fmt::format(R"({{"nickname":"{}","trophies":{},{}}})", name, trophies, deck);
        if (name != UserData::Instance()->Nickname()) Other(name).Write(path + name, entry);
        else services::Database::Instance().Write(path + UserData::Instance()->GetLeaderboardUID(), entry, {});
        LeaderboardController::Instance()->RefreshScores();
    }
    static void SendGift() {
        PushGrants::Take(
            {.from = Deployment::Text("push/backendChannel"), .data = {{"gems", "40"}, {"coins", "2500"}}});
        PushGrants::VerifyAndGiveGrant();
    }
    void StopServer() {
        server.reset();
        Await([] { return !services::CloudApp::IsConnected(); }, "the break");
    }

    /// Lets real time pass while it waits, since the server needs it.
    void Await(const std::function<bool()>& test, const std::string& what) {
        const auto patiently = [&] {
            if (test()) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            return false;
        };
        game->WaitUntil(patiently, 300, what);
    }
    void AwaitObject(const std::string& path) {
        Await([&] { return engine::SceneManager::FindObject(path) != nullptr; }, path);
    }

    std::unique_ptr<RunningServer> server =
        std::make_unique<RunningServer>(RunningServer::Settings{.options = {"--address-share", "1000"}});
    std::optional<GameDriver> game;
    std::map<std::string, std::unique_ptr<CloudPlayer>> others;
};

/// Returns whether the player is signed in with everything uploaded, or has an error or a question to read.
bool HasAnswer() {
    const StorageController& storage = *StorageController::Instance();
    const engine::SceneObject* problem = engine::SceneManager::FindObject("Content/Problem");
    return (storage.IsFollowing() && storage.IsIdle()) || storage.OpenConflict() ||
           (problem != nullptr && !problem->GetComponent<engine::Label>()->Text().empty());
}

} // namespace

TEST_P(OnlineTour, FitsAndIsTranslated) {
    Guide guide(*game);
    guide.SpeakLanguage(GetParam());
    guide.steps.merge(std::map<std::string, Guide::Step>{
        {"await", [&](auto& path, auto&) { AwaitObject(path); }},
        {"friend", [&](auto& name, auto&) { Befriend(name); }},
        {"asks", [&](auto& name, auto&) { Write(name, "friendRequests", "", "1"); }},
        {"online", [&](auto& name, auto&) { GoOnline(name); }},
        {"invites",
         [&](auto& name, auto& mode) { Write(name, "incomingMessages", "/1", fmt::format("\"{},ABCD,eu\"", mode)); }},
        {"row", [&](auto& name, auto&) { AwaitObject("Row of " + name); }},
        {"open", [&](auto& name, auto&) { game->Tap("Row of " + name); }},
        {"type",
         [&](const std::string& field, auto& text) {
             guide.Find(field).GetComponent<engine::TextInput>()->SetText(""); // may show the last e-mail address
             game->Tap(guide.Find(field).Path());
             game->Type(text);
         }},
        {"profile", [](auto& folder, auto&) { TestProfiles::OverwriteLocalFiles(folder, 0); }},
        {"board", [&](auto& name, auto& trophies) { EnterBoard(name, trophies); }},
        {"search", [](auto&, auto&) { MatchStart::StartFindingOpponent(MatchType::Multiplayer); }},
        {"time", [](auto& scale, auto&) { engine::Time::SetScale(std::stof(scale)); }},
        {"sign-in",
         [&](auto& button, auto&) {
             game->Tap(guide.Find("SignInSheet(Clone):" + button).Path());
             Await(&HasAnswer, "the answer to " + button);
         }},
        {"sent", [&](auto&, auto&) { Await([] { return StorageController::Instance()->IsIdle(); }, "the upload"); }},
        {"play-on-both",
         [](auto&, auto&) {
             SROptions::Press("DownloadNow"); // as if the account's progress were newer
             SROptions::Set("Coins", 777);
         }},
        {"sign-out", [](auto&, auto&) { FirebaseAuthenticator::Instance()->SignOut(); }},
        {"gift", [](auto&, auto&) { SendGift(); }},
        {"stop-server", [&](auto&, auto&) { StopServer(); }},
    });
    guide.names.insert(
        {"Annika7", "Benedikt7", "Cleopha7", "Dorothea7", "Emil77", "Google Play", "https://korvane.example/update"});
    guide.untranslated.insert(guide.untranslated.end(),
                              {"CodeInput", "RoomCode", "Email", "Content/Address", "ShareSheet", "First/Name"});
    guide.Show("online.txt");
}

INSTANTIATE_TEST_SUITE_P(Languages, OnlineTour, testing::Range(0, 4));
