#pragma once

#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/ui/widgets/TextInput.h"
#include "engine/window/Window.h"
#include "game/accounts/FirebaseAuthenticator.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/store/Store.h"
#include "tests/persistence/SavedGame.h"
#include "tests/services/cloud/CloudGame.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/RunningServer.h"

#include <gtest/gtest.h>
#include <thread>

/// A player in the menu who can use the account's windows.
class MenuPlayer {
public:
    static constexpr const char *address = "anna@korvane.example", *password = "horse battery";

    /// Starts the game, unless `starts` is false because the test does that itself.
    explicit MenuPlayer(GameDriver& game, bool starts = true) : game(game) {
        engine::Window::SetSize({1080, 1920});
        game.frameSeconds = 0.05;
        if (!starts) return;
        game.LoadScene("Splash");
        const auto isStarted = [&] { // the start waits for the account, whose answer takes real time
            game.frameSeconds = SavedProgress::MayBeReplaced() ? 0.0005 : 0.05;
            if (SavedProgress::MayBeReplaced()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return NbGameManager::currentStage == LoadingStage::EndOfStartup;
        };
        game.WaitUntil(isStarted, 30, "the menu");
        game.frameSeconds = 0.05;
    }

    /// Writes the settings that the next start reads.
    static void Publish(const std::string& json) {
        engine::WriteFile(engine::Folders::Data() / "published-settings.json", json);
    }
    static StorageController& Storage() { return *StorageController::Instance(); }
    static FirebaseAuthenticator& Authenticator() { return *FirebaseAuthenticator::Instance(); }
    static bool ShowsText(const std::string& text) { return NbPlayTests::FindText(text) != nullptr; }
    static std::string Top() {
        return NbModal::Top() != nullptr ? engine::text::Replace(NbModal::Top()->object->name, "(Clone)", "") : "";
    }
    static engine::SceneObject& Part(const std::string& name) {
        engine::SceneObject* part = NbModal::Top() != nullptr ? NbModal::Top()->object->FindDeep(name) : nullptr;
        if (part == nullptr) throw std::runtime_error("\"" + Top() + "\" has no " + name);
        return *part;
    }

    /// Saves a picture if the environment variable KORVANE_PICTURES names a folder.
    void Photograph(const std::string& name) const {
        if (const char* folder = std::getenv("KORVANE_PICTURES"))
            game.SavePicture(std::filesystem::path(folder) / (name + ".png"));
    }
    void Tap(const std::string& name) {
        game.Tap(NbPlayTests::PositionOf(Part(name)));
        game.Wait(0.5);
    }
    void Await(const std::string& window) {
        game.WaitUntil([&] { return Top() == window; }, 90, window);
        game.Wait(0.5);
    }
    void CloseWindows() {
        for (int windows = 0; windows < 5 && !Top().empty(); ++windows) {
            game.PressKey(engine::Key::Escape);
            game.Wait(0.5);
        }
    }
    void OpenSettings() {
        PlayerPrefsHandler::TutorialTwoComplete.Set(1);
        StandardUIController::Instance()->OpenWindow("menu/SettingsWindow");
        game.Wait(0.5);
    }
    /// Fills in the open sheet, and taps "SignIn" or "Create".
    void Submit(const char* button, const std::string& email = address, const std::string& secret = password) {
        for (const auto& [field, text] : {std::pair("Email", email), std::pair("Password", secret)}) {
            Part(field).GetComponent<engine::TextInput>()->SetText("");
            Tap(field);
            game.Type(text);
        }
        Tap(button);
    }
    void SignIn(const char* button = "SignIn", const std::string& email = address) {
        OpenSettings();
        Tap("SignIn");
        Submit(button, email);
        Settle();
    }
    /// Waits until the player is signed in, and either everything is uploaded or a question is open.
    void Settle() {
        AwaitServer([] { return Storage().IsFollowing() && Storage().IsIdle(); }, "the transfers");
        game.Wait(0.8);
    }
    /// Waits for something that the server does. This takes real time, however fast game time passes.
    void AwaitServer(const std::function<bool()>& test, const char* what) {
        const auto holds = [&] {
            if (test()) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(15));
            return false;
        };
        game.WaitUntil(holds, 1800 * game.frameSeconds, what);
    }
    void Upload() {
        Storage().FlagAllUploads();
        Settle();
    }
    /// Waits for an order, grants it as if the player had closed the thank-you window, and returns its ID.
    std::string GrantOrder() {
        game.WaitUntil([] { return !Purchaser::Instance()->WaitingOrders().empty(); }, 30, "the order");
        const std::string id = Purchaser::Instance()->WaitingOrders().front().record.orderId;
        Purchaser::Instance()->FinishPurchase(id);
        game.Wait(5);
        return id;
    }
    std::string Buy(const char* product) {
        game.WaitUntil(&Purchaser::IsInitialized, 30, "the store");
        Purchaser::BuyProductID(product);
        game.Wait(1);
        services::Store::Instance().AnswerDialog(true);
        return GrantOrder();
    }
    void KeepCloudProgress() {
        const bool confirms = Top() == "AccountWarningScreen";
        Tap("KeepCloud");
        if (confirms) Tap("Ok");
        Settle();
    }

    GameDriver& game;
};

inline void WriteInAccount(GameDriver& game, const std::string& node, const std::string& json) {
    const std::string path = "saves/" + FirebaseAuthenticator::UserID() + '/' + node;
    ASSERT_TRUE(
        AnswerTo<services::Nothing>(game, [&](auto done) { services::Database::Instance().Write(path, json, done); }));
}

/// A player's two machines and the server that they share.
class AccountSync : public testing::Test {
protected:
    AccountSync() { setenv("KORVANE_SERVER", server.address.c_str(), 1); }

    static void On(SavedGame& machine, const std::function<void(MenuPlayer&)>& play,
                   SavedGame::End end = SavedGame::End::Quit) {
        const auto settings = machine.File("published-settings.json");
        if (!exists(settings)) // or a chest that opens by itself would cover the questions
            engine::WriteFile(settings, R"({"AutoOpenChests": false})");
        machine.PlayFromFirstFrame(
            [&](GameDriver& game) {
                NbPrefs::SetInt("AdvancedDays", daysLater); // the server's own clock can't be changed
                MenuPlayer player(game);
                play(player);
            },
            end);
    }

    /// Plays on a machine that can't reach the server.
    void PlayAlone(SavedGame& machine, const std::function<void(MenuPlayer&)>& play) const {
        setenv("KORVANE_SERVER", ("127.0.0.1:1" + server.address.substr(server.address.find('#'))).c_str(), 1);
        On(machine, play);
        setenv("KORVANE_SERVER", server.address.c_str(), 1);
    }

    static inline int daysLater = 0;
    RunningServer server{{.options = {"--address-share", "1000"}}};
    SavedGame first, second;
};
