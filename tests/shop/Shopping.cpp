#include "tests/shop/Shopping.h"

#include "engine/ui/Label.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/shelves/screens/ShopController.h"
#include "game/ui/popups/NativeDialog.h"

void Shopping::TapOnceOpen(GameDriver& game, const char* path) {
    game.WaitUntil([&] { return Shopping::IsShown(path); }, 20, path);
    game.Wait(0.6);
    game.Tap(path);
}

void Shopping::GoTo(GameDriver& game, ShopSectionType section) {
    ShopController::Open(section);
    game.Wait(1);
}

void Shopping::TapInCarousel(GameDriver& game, const std::string& item) {
    const std::string path = "Carousel/Offers/" + item;
    for (int turns = 0; turns < 10 && !IsShown(path); ++turns) game.Tap("Carousel/Next");
    game.Tap(path);
}

void Shopping::PassHours(GameDriver& game, double hours) {
    engine::Clock::AdvanceForTest(hours * 3600);
    game.Wait(1.2);
}

void Shopping::Picture(const GameDriver& game, const std::string& name) {
    if (const char* folder = std::getenv("KORVANE_PICTURES"))
        game.SavePicture(std::filesystem::path(folder) / (name + ".png"));
}

void Shopping::AnswerStore(GameDriver& game, bool buys) {
    TapOnceOpen(game, buys ? "Dialog/Box/Frame/Buttons/Yes" : "Dialog/Box/Frame/Buttons/No");
}

void Shopping::CloseThanks(GameDriver& game) { TapOnceOpen(game, "PurchaseSuccess(Clone)/Frame/Ok"); }

void Shopping::CloseReward(GameDriver& game) {
    TapOnceOpen(game, "Reward/Frame/Keys/Ok");
    game.Wait(0.4);
}

void Shopping::Buy(GameDriver& game, const std::string& productId) {
    Purchaser::BuyProductID(productId);
    AnswerStore(game);
    CloseThanks(game);
}

std::string Shopping::ReadPopup(GameDriver& game) {
    game.WaitUntil([] { return IsShown("Popup/Frame/Buttons/Ok"); }, 10, "the popup");
    game.Wait(0.5);
    std::string text;
    for (const auto* label : game.Find("Popup/Frame").GetComponentsInChildren<engine::Label>())
        text += label->Text() + "\n";
    game.Tap("Popup/Frame/Buttons/Ok");
    game.Wait(0.4);
    return text;
}
