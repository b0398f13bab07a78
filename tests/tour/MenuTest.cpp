#include "engine/core/Time.h"
#include "engine/window/Window.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/RosterSwapWindow.h"
#include "game/cards/screens/StatsWindow.h"
#include "game/cards/skills/screens/LevelPerkWindow.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/sales/screens/SalePopup.h"
#include "game/shop/support/screens/SupportChestController.h"
#include "game/testers/profiles/TestProfiles.h"
#include "game/ui/framework/MenuInputManager.h"
#include "tests/tour/Guide.h"

#include <gtest/gtest.h>

namespace {

const PlayerInfoStatic& CardOf(const std::string& id) {
    return *Inventory::Instance()->GetPlayerInfoStatic(std::stoi(id));
}

/// Returns a sale with many different goods.
CurrentSale RichSale() {
    IAPItem item = *IAPCatalog::Find("sale.winter");
    item.freemiumCurrency = 20'000;
    item.emotes = {16};
    item.avatars = {10, 11};
    item.specialGrant = "legendary";
    return CurrentSale::Of(item, NbGameManager::GetUtcNow().AddDays(1).ticks);
}

class MenuTour : public testing::TestWithParam<int> {};

TEST_P(MenuTour, FitsAndIsTranslated) {
    engine::Window::SetSize(Guide::defaultSize);
    const char* save = std::getenv("KORVANE_SAVE"); // a player's folder, to see the windows as they do
    GameDriver::Settings settings{.frameSeconds = 0.1, .dataFolder = save ? save : ""};
    if (save) settings.utcTicks = engine::Clock::SystemUtcTicks();
    GameDriver game(settings);
    game.StartGame();
    if (!save) TestProfiles::OverwriteLocalFiles("1000", 0);
    game.Wait(5);

    Guide guide(game);
    guide.SpeakLanguage(GetParam());
    guide.steps.merge(std::map<std::string, Guide::Step>{
        {"card", [](auto& id, auto&) { StatsWindow::Open(CardOf(id)); }},
        {"swap", [](auto& id, auto&) { RosterSwapWindow::Open(CardOf(id)); }},
        {"skills", [](auto& id, auto&) { TDCore::LevelPerkWindow::Open(CardOf(id)); }},
        {"copies", [](auto& id, auto&) { Inventory::Instance()->AddCards(CardOf(id), 25); }},
        {"profile", [](auto& folder, auto&) { TestProfiles::OverwriteLocalFiles(folder, 0); }},
        {"hearts", [](auto& all, auto&) { UserData::Instance()->SetBattlePassPoints(std::stoi(all), true); }},
        {"buy", [](auto& product, auto&) { Purchaser::BuyProductID(product); }},
        {"co-op", [](auto& more, auto&) { CoopEntries::IncreaseCoopCount(std::stoi(more)); }},
        {"support", [](auto&, auto&) { SupportChestController::ShowSupportChestPopup(); }},
        {"rich-sale", [](auto&, auto&) { SalePopup::Show(RichSale(), "test_sale"); }},
        {"quit", [](auto&, auto&) { MenuInputManager::QuitGamePopup(); }},
    });
    guide.Show("menu.txt");
}

INSTANTIATE_TEST_SUITE_P(Languages, MenuTour, testing::Range(0, 4));

} // namespace
