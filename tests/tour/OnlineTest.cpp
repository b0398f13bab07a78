#include "engine/ui/widgets/TextInput.h"
#include "engine/window/Window.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "game/liveops/grants/PushGrants.h"
#include "game/persistence/record/UserData.h"
#include "game/social/leaderboards/LeaderboardController.h"
#include "game/testers/profiles/TestProfiles.h"
#include "tests/accounts/AccountGame.h"
#include "tests/friends/SocialGame.h"
#include "tests/support/CloudPlayer.h"
#include "tests/tour/Guide.h"

using namespace SocialGame;

namespace {

/// A game on a server, and others who play there.
class AmongOthers : public testing::TestWithParam<int> {
protected:
    AmongOthers() { setenv("KORVANE_SERVER", server->address.c_str(), 1); }

    CloudPlayer& Other(const std::string& name) {
        auto& player = others[name];
        if (!player) player = std::make_unique<CloudPlayer>(name);
        return *player;
    }
    void Write(const std::string& name, const std::string& node, const std::string& json) {
        CloudPlayer& other = Other(name);
        ASSERT_EQ(other.Write(fmt::format("socials/{}/{}/{}", OwnId(), node, other.id), json), services::Failure::None);
    }
    void GoOnline(const std::string& name) {
        Other(name).Write("socials/" + Other(name).id + "/onlineTimestamp",
                          std::to_string(NbGameManager::GetUtcNowTicks()));
    }
    void Befriend(const std::string& name) {
        Record().outgoingFriendRequests.push_back(Other(name).id);
        Write(name, "friendRequests", "1");
    }
    void Invite(const std::string& name, const std::string& mode) {
        Other(name).Write(fmt::format("socials/{}/incomingMessages/{}/1", OwnId(), Other(name).id),
                          fmt::format(R"("{},ABCD,eu")", mode));
    }
    void EnterBoard(const std::string& name, const std::string& trophies) {
        const std::string entry =
            fmt::format(R"({{"nickname":"{}","trophies":{},"c0":3,"c1":9,"c2":5,"c3":12,"c4":20}})", name, trophies);
        Other(name).Write(LeaderboardController::GetHiscorePath(false) + '/' + name, entry);
    }
    /// The server answers in its own time.
    void Await(const std::string& path) {
        const auto isThere = [&] {
            if (engine::SceneManager::FindObject(path) != nullptr) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            return false;
        };
        game->WaitUntil(isThere, 300, path);
        game->Wait(1);
    }

    std::unique_ptr<RunningServer> server =
        std::make_unique<RunningServer>(RunningServer::Settings{.options = {"--address-share", "1000"}});
    std::optional<GameDriver> game;
    std::map<std::string, std::unique_ptr<CloudPlayer>> others;
};

} // namespace

TEST_P(AmongOthers, ShowsEveryWindowWholeAndTranslated) {
    engine::Window::SetSize(Guide::usualSize);
    game.emplace(GameDriver::Settings{.frameSeconds = 0.1});
    game->StartGame();
    TestProfiles::OverwriteLocalFiles("1000", 0);
    game->Wait(5);

    Guide guide(*game);
    guide.SpeakLanguage(GetParam());
    TakeName(*game, "Annika7");
    AtTheMenu account(*game, false);
    game->frameSeconds = 0.1;
    guide.steps.merge(std::map<std::string, Guide::Step>{
        {"await", [&](auto& path, auto&) { Await(path); }},
        {"friend", [&](auto& name, auto&) { Befriend(name); }},
        {"asks", [&](auto& name, auto&) { Write(name, "friendRequests", "1"); }},
        {"online", [&](auto& name, auto&) { GoOnline(name); }},
        {"invites", [&](auto& name, auto& mode) { Invite(name, mode); }},
        {"row", [&](auto& name, auto&) { Await("Row of " + name); }},
        {"open", [&](auto& name, auto&) { game->Tap("Row of " + name); }},
        {"type",
         [&](auto& field, auto& text) {
             game->Tap(guide.Find(field).Path());
             game->Type(text);
         }},
        {"board", [&](auto& name, auto& trophies) { EnterBoard(name, trophies); }},
        {"submit",
         [&](auto& button, auto& email) {
             account.Submit(button.c_str(), email);
             account.Settle();
         }},
        {"gift",
         [](auto&, auto&) {
             PushGrants::Take({.from = Deployment::Text("push/backendChannel"),
                               .data = {{PushGrants::gemsKey, "40"}, {PushGrants::coinsKey, "2500"}}});
         }},
        {"leave", [&](auto&, auto&) { server.reset(); }},
    });
    guide.names.insert(guide.names.end(), {"Benedikt7", "Cleopha7", "Dorothea7", "Emil77"});
    guide.Show("online.txt");
}

INSTANTIATE_TEST_SUITE_P(Languages, AmongOthers, testing::Range(0, 4));
