#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/ui/widgets/TextInput.h"
#include "game/accounts/screens/PlayerProfileForm.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/liveops/grants/PushGrants.h"
#include "game/multiplayer/lobby/FriendInvite.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/opponents/library/CassetteFirebase.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/promo/PromoCodeController.h"
#include "game/shop/promo/PromoInfo.h"
#include "game/social/friends/screens/FriendMatches.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/cloud/CloudApp.h"
#include "services/cloud/CloudClient.h"
#include "services/cloud/LocalLink.h"
#include "services/functions/CloudFunctions.h"
#include "services/gameservices/GameServices.h"
#include "services/realtime/protocol/ServerAddress.h"
#include "services/signin/SignIn.h"
#include "tests/accounts/AccountGame.h"
#include "tests/opponents/recordings/Tapes.h"
#include "tests/persistence/SavedGame.h"
#include "tests/services/backend/TestBackend.h"
#include "tests/services/cloud/CloudGame.h"
#include "tests/social/SocialGame.h"
#include "tests/support/NetworkProxy.h"

#include <csignal>
#include <sys/wait.h>
#include <thread>

using namespace services;

namespace {

class GamesOnServer : public OnEachDatabase {
protected:
    GamesOnServer() { setenv("KORVANE_SERVER", server->address.c_str(), 1); }

    static void Start(GameDriver& game) {
        game.StartGame();
        game.WaitUntil([] { return !UserData::pushToken.empty(); }, 60, "the naming");
    }
    static Failure WriteOnlineTime(GameDriver& game) {
        const std::string path = "socials/" + UserData::Instance()->PhotonUserID() + "/onlineTimestamp";
        return FailureOf(AnswerTo<Nothing>(game, [&](auto done) { Database::Instance().Write(path, "1", done); }));
    }

    std::unique_ptr<RunningServer> server = database.StartServer();
};
ON_BOTH_DATABASES(GamesOnServer);

} // namespace

TEST_P(GamesOnServer, ShareRecordings) {
    const CassetteShelf shelf{"Coop", "bucket_0-49"};
    const auto list = [&](GameDriver& game) {
        std::optional<CassetteFirebase::Metadatas> found;
        CassetteFirebase::Instance()->ResetMetadataCache();
        CassetteFirebase::Instance()->GetMetadatas(shelf, [&](const auto& given) { found = given.value(); });
        game.WaitUntil([&] { return found.has_value(); }, 60);
        return *found;
    };
    SavedGame().PlayFromFirstFrame([&](GameDriver& game) {
        Start(game);
        Cassette cassette{Tapes::About("hers"), {{0, 1, "Delete tower:3"}}};
        cassette.metadata.userRecording = true;
        CassetteFirebase::Instance()->AddCassette(cassette, shelf);
        for (int i = 0; i < 100 && list(game).empty(); ++i) game.PlayFrames();
    });
    SavedGame().PlayFromFirstFrame([&](GameDriver& game) {
        Start(game);
        const CassetteMetadata met = list(game).at(0);
        std::optional<Answer<std::string>> tape;
        CassetteFirebase::Instance()->GetRecording(met, shelf, [&](const auto& given) { tape = given; });
        game.WaitUntil([&] { return tape.has_value(); }, 60);
        EXPECT_NE(tape->value.value().find("Delete tower:3"), std::string::npos);
    });
}

TEST_P(GamesOnServer, RedeemOperatorsCodes) {
    GameDriver game;
    Start(game);
    SocialGame::TakeName(game, "Annika7");
    const auto publish = [&](const char* code, const char* nicknames, const char* record) {
        backend::Operator(database.Open())
            .Promo(fmt::format(R"({{"code":"{}","nicknames":[{}],"record":{{"metadata":{{"enable":true,"max_claim":1,)"
                               R"("valid_until":"2099-01-31","min_arena":-1,"max_arena":-1}},{}}}}})",
                               code, nicknames, record));
    };
    publish("Spring", "", R"("gems":7)");
    publish("Yours", R"("Annika7")", R"("coins":5)");

    std::string answers;
    engine::Subscriber listener;
    PromoCodeController::onPromoResultReturnE.Subscribe(
        &listener, [&](const std::string& code, const PromoInfo&) { answers += code + " "; });
    PromoCodeController::onRedeemFailedE.Subscribe(
        &listener, [&](const std::string&, const LocText& why) { answers += why.Tag() + " "; });
    const int gems = UserData::Instance()->PremiumCurrency(), coins = UserData::Instance()->FreemiumCurrency();
    const auto ask = [&](const std::function<void()>& request) {
        const std::size_t before = answers.size();
        request();
        game.WaitUntil([&] { return std::this_thread::yield(), answers.size() > before; }, 60, "the answer");
        game.Wait(1);
    };
    for (int i = 0; i < 2; ++i) ask([] { PromoCodeController::RedeemCode("spring"); });
    for (int i = 0; i < 2; ++i) ask(&PromoCodeController::GrantPromoFromWeb);
    EXPECT_EQ(answers, "spring PromoRedeemed yours PromoNoGift ");
    EXPECT_EQ(UserData::Instance()->PremiumCurrency(), gems + 7);
    EXPECT_EQ(UserData::Instance()->FreemiumCurrency(), coins + 5);
}

TEST_P(GamesOnServer, OperatorCanResetPassword) {
    SavedGame first, second;
    first.PlayFromFirstFrame([](GameDriver& game) {
        MenuPlayer anna(game);
        Player().SetFreemiumCurrency(4321);
        anna.SignIn("Create");
        anna.Upload();
    });
    EXPECT_EQ(database.Run("password ben@korvane.example").printed,
              "korvane-server: No account has the e-mail address \"ben@korvane.example\"\n");
    const std::string printed = database.Run("password Anna@korvane.example").printed;
    const std::string password = printed.substr(printed.find_last_of(' ') + 1, 12);
    std::string stored;
    database.Open()->Run("SELECT value FROM nodes", {},
                         [&](const backend::Sql::Columns& row) { stored += row.Text(0); });
    EXPECT_EQ(stored.find(password), std::string::npos);

    second.PlayFromFirstFrame([&](GameDriver& game) {
        MenuPlayer anna(game);
        anna.OpenSettings();
        anna.Tap("SignIn");
        anna.Submit("SignIn"); // with the old password
        anna.AwaitServer([&] { return anna.ShowsText("password is wrong"); }, "the refusal");
        anna.Submit("SignIn", MenuPlayer::address, password);
        anna.Settle();
        anna.KeepCloudProgress();
        EXPECT_EQ(Player().FreemiumCurrency(), 4321);
    });
    first.PlayFromFirstFrame([&](GameDriver& game) {
        MenuPlayer anna(game);
        anna.AwaitServer([&] { return anna.ShowsText("This device was signed out"); }, "the notice");
        EXPECT_FALSE(FirebaseAuthenticator::UserSignedIn());
        anna.CloseWindows();
        anna.OpenSettings();
        anna.Tap("SignIn");
        anna.Submit("SignIn", MenuPlayer::address, password);
        anna.Settle();
        EXPECT_TRUE(FirebaseAuthenticator::UserSignedIn());
    });
}

TEST_P(GamesOnServer, PlayerOfLocalCloudKeepsId) {
    SavedGame saved;
    unsetenv("KORVANE_SERVER");
    saved.Play([&](GameDriver& game) {
        AnswerTo<GameServices::Player>(
            game, [](auto done) { GameServices::Instance().Register("a@b.example", "horse battery", "Anna", done); });
        EXPECT_TRUE(GameServices::Instance().HasToken());
        UserData::Instance()->SetNickname(UserData::Instance()->PhotonUserID()); // passes the ID on to the next start
    });
    setenv("KORVANE_SERVER", server->address.c_str(), 1);
    saved.PlayFromFirstFrame([&](GameDriver& game) {
        Start(game);
        EXPECT_FALSE(GameServices::Instance().HasToken());
        EXPECT_EQ(WriteOnlineTime(game), Failure::None);
        EXPECT_EQ(CloudPlayer().Read("socials/" + UserData::Instance()->Nickname() + "/onlineTimestamp"), "1");
    });
}

TEST_P(GamesOnServer, PlayerWithRemovedNameShowsAsGuest) {
    SavedGame host;
    host.PlayFromFirstFrame([](GameDriver& game) {
        Start(game);
        SocialGame::TakeName(game, "Rude");
        PlayerPrefsHandler::TutorialTwoComplete.Set(1);
    });
    EXPECT_EQ(database.Run("remove Rude").status, 0);

    // There are two games, so this takes real time.
    const auto waitUntil = [](GameDriver& game, const std::function<bool()>& test) {
        const auto pass = [&] { return std::this_thread::sleep_for(std::chrono::milliseconds(10)), test(); };
        game.WaitUntil(pass, 60, "the other player");
    };
    const auto isInMatch = [] { return TDCore::GameControl::IsReady() && !OverrideFader::IsRunning(); };
    for (const std::string choice : {"", "Polite"}) {
        int invitation[2];
        ASSERT_EQ(pipe(invitation), 0);
        const int hostProcess = host.Start([&](GameDriver& game) {
            StartupCheck::showsWindows = true;
            PlayerProfileForm::hasAskedForName = false;
            Start(game);
            SocialGame::AwaitText(game, "This name can't be used here.");
            if (!choice.empty()) game.Get<engine::TextInput>("NameField").SetText(choice);
            game.Tap(choice.empty() ? "SettingsWindow(Clone)/Frame/Close" : "Confirm");
            waitUntil(game, [] { return !NbModal::ModalOpen() && NbPhotonManager::IsReadyToCreateRoom(); });
            FriendMatches::Create(MatchType::Multiplayer, [&](const FriendInvite& made) {
                const std::string message = made.ToMessage();
                EXPECT_EQ(write(invitation[1], message.data(), message.size()), std::ssize(message));
            });
            waitUntil(game, isInMatch);
            waitUntil(game, &TDCore::GameControl::IsGameOver);
        });
        close(invitation[1]);
        SavedGame().PlayFromFirstFrame([&](GameDriver& game) {
            Start(game);
            waitUntil(game, &NbPhotonManager::IsReadyToCreateRoom);
            std::string message(100, 0);
            message.resize(std::max<ssize_t>(read(invitation[0], message.data(), message.size()), 0));
            FriendMatches::Accept(FriendInvite::FromMessage(message).value(), [] {});
            waitUntil(game, isInMatch);
            SocialGame::Picture(game, "opponent" + choice);
            const std::string& name = GameController::match.opponent.name;
            EXPECT_TRUE(choice.empty() ? name.starts_with("Guest") : name == choice) << name;
            TDCore::GameControl::Surrender();
            game.Wait(1);
        });
        int status = 0;
        waitpid(hostProcess, &status, 0);
        EXPECT_EQ(status, 0) << "the host's game has failed, see above";
        close(invitation[0]);
    }
}

TEST_P(GamesOnServer, ObeyMaintenanceOverSlowConnection) {
    SavedGame saved;
    for (const bool isMaintained : {false, true, false}) {
        backend::Operator(database.Open()).Publish(fmt::format(R"({{"ServerMaintenanceActive": {}}})", isMaintained));
        saved.PlayFromFirstFrame([&](GameDriver& game) {
            // Create the proxy only now that the process has forked: it has a thread, and a fork while a thread
            // allocates memory could hang under the sanitizers.
            const NetworkProxy slowLine(server->address, {.delay = 0.5});
            setenv("KORVANE_SERVER", slowLine.address.c_str(), 1);
            game.LoadScene("Splash");
            game.frameSeconds = 0.002; // game time must not run ahead of the connection
            const auto isOver = [] {
                std::this_thread::sleep_for(std::chrono::milliseconds(2));
                return NativeDialog::Current() || NbGameManager::currentStage == LoadingStage::EndOfStartup;
            };
            game.WaitUntil(isOver, 60, "the menu or a dialog");
            EXPECT_EQ(NativeDialog::Current() != nullptr, isMaintained);
        });
    }
}

TEST_P(GamesOnServer, ContinueOfflineAndReconnect) {
    SavedGame saved;
    backend::Operator(database.Open()).Publish(R"({"DailyChestUnlocks": 9})");
    saved.PlayFromFirstFrame([&](GameDriver& game) {
        // Connect before the start, which may not wait long enough on a busy machine.
        CloudFunctions::Instance().Post("/api/alert", "", {});
        game.WaitUntil([] { return CloudApp::IsConnected(); }, 60);
        Start(game);
    });

    server->Signal(SIGSTOP);
    saved.PlayFromFirstFrame([&](GameDriver& game) {
        game.StartGame();
        EXPECT_FALSE(NbGameManager::IsOfflineMode);
        EXPECT_EQ(NbGameManager::settings.dailyChestUnlocks, 9);
    });

    const std::string port = services::realtime::ServerAddress(server->address).port;
    server.reset();
    GameDriver game;
    game.StartGame();
    EXPECT_FALSE(NbGameManager::IsOfflineMode);
    EXPECT_NE(NbGameManager::settings.dailyChestUnlocks, 9);
    EXPECT_EQ(WriteOnlineTime(game), Failure::Unreachable);
    EXPECT_FALSE(std::filesystem::exists(LocalLink::DatabaseFile())) << "the game must not use its own backend instead";

    const auto restart = [&] {
        server.reset();
        game.WaitUntil([] { return std::this_thread::yield(), !CloudApp::IsConnected(); }, 600, "the break");
        server = database.StartServer({.options = {"--port", port}});
        game.WaitUntil(CloudApp::IsConnected, 120, "the connection");
    };
    restart();
    CloudClient::Instance().Reconnect(); // breaks the connection again before anything is answered
    const auto hasSettings = [] {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        return engine::ReadFile(engine::Folders::Cache() / "fetched-settings.json").bytes.find("Daily") !=
               std::string::npos;
    };
    game.WaitUntil(hasSettings, 120, "the settings of the next start");
    const std::string account =
        AnswerTo<std::string>(game, [](auto done) { SignIn::Instance().SignInAnonymously(done); }).value.value();
    const std::string profile =
        fmt::format(R"({{"Nickname":"Anna","PhotonUserId":"{}"}})", UserData::Instance()->PhotonUserID());
    restart();
    EXPECT_TRUE(AnswerTo<Nothing>(game, [&](auto done) {
        Database::Instance().WriteAll(
            Database::Changes().Set("saves/" + account + "/Save", "1").Set("nicknames/anna", profile), done);
    }));
    EXPECT_EQ(database.Run("grant Anna coins=500").status, 0);
    game.WaitUntil(
        [] { return std::this_thread::sleep_for(std::chrono::milliseconds(5)), PushGrants::Waiting().Coins() == 500; },
        120);
}
