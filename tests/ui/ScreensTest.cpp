#include "engine/scene/Scene.h"
#include "engine/ui/Image.h"
#include "engine/window/Window.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/StatsWindow.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/ui/framework/MenuInputManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/support/GameDriver.h"
#include "tests/support/ScreenCheck.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Screens, FitFingersAndEveryLanguage) {
    GameDriver game;
    ScreenCheck check;
    game.StartGame();
    UserData& player = *UserData::Instance(); // has a long name and large numbers
    player.SetNickname("Wolfgang Amadeus");
    player.SetTotalTrophyAmount(8888);
    player.SetFreemiumCurrency(888'888);
    player.SetPremiumCurrency(88'888);
    for (const glm::ivec2 size :
         {glm::ivec2(1080, 1920), glm::ivec2(1080, 2400), glm::ivec2(600, 800), glm::ivec2(1600, 900)})
        for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
            Window::SetSize(size);
            LocalizationManager::SetLocalizedLanguage(language.languageCode);
            game.Wait(1.5);
            const std::string where = fmt::format("{} at {} x {}", language.languageName, size.x, size.y);
            check.CheckScreen(where);
            for (const char* window : {"menu/SettingsWindow", "menu/LanguageSelection", "popups/PurchaseSuccess",
                                       "popups/ProcessingTransaction", "rating/PanelAppRating", "cinema/Cinema"}) {
                const Ref<SceneObject> opened = StandardUIController::Instance()->OpenWindow(window);
                game.Wait(0.5);
                check.CheckScreen(where);
                Destroy(opened);
            }
            MenuInputManager::QuitGamePopup();
            game.Wait(0.5);
            check.CheckScreen(where);
        }
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

TEST(Screens, FitEveryCardInEveryLanguage) {
    GameDriver game({.frameSeconds = 0.2});
    ScreenCheck check;
    game.StartGame();
    Inventory& inventory = *Inventory::Instance();
    for (const PlayerInfoStatic* card : inventory.playerInfoStatic)
        inventory.AddCards(*card, 888, card->TopLevel() - 1);
    for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
        LocalizationManager::SetLocalizedLanguage(language.languageCode);
        game.Wait(3);
        check.CheckScreen(language.languageName);
        for (const PlayerInfoStatic* card : inventory.playerInfoStatic) {
            if (!card->IsSelected()) inventory.PlaceInRoster(*card, 0);
            StatsWindow::Open(*card);
            game.PlayFrames(4);
            check.CheckScreen(language.languageName, &game.Find("Windows"));
            check.CheckScreen(language.languageName, &game.Find("Deck/Slots/Slot1"));
            Destroy(&game.Find("StatsWindow(Clone)"));
        }
    }
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

TEST(Screens, PagesHaveTheirOwnBackgrounds) {
    GameDriver game;
    game.StartGame();
    const auto place = [&] {
        game.Wait(1);
        return game.Get<Image>("Menu/Background").GetPicture().Name();
    };
    EXPECT_EQ(place(), "Backgrounds/Lands/land_0");
    UserData::Instance()->SetTotalTrophyAmount(ArenaCatalog::Current().arena.at(3).trophyMin);
    EXPECT_EQ(place(), "Backgrounds/Lands/land_3");
    game.Tap("ToShop");
    EXPECT_EQ(place(), "Backgrounds/Pages/shop");
    game.Tap("SocialTab");
    EXPECT_EQ(place(), "Backgrounds/Pages/social");
    game.Tap("ToRecords"); // the popup of a new emote says to tap here
    game.Find("Records(Clone)");
}
