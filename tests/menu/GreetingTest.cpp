#include "engine/ui/Label.h"
#include "game/conditions/StandardUIConditions.h"
#include "game/core/NbGameManager.h"
#include "game/core/Session.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/time/Seasons.h"
#include "game/economy/SaleGracePeriod.h"
#include "game/pass/SeasonCheck.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/seasons/screens/TrophyResetPopup.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/sales/DailySale.h"
#include "game/ui/framework/NbModal.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

namespace {

class Greeting : public testing::Test {
protected:
    GameDriver game;
    void SetUp() override {
        game.StartGame();
        game.Wait(0.5);
        StartupCheck::showsWindows = true;
    }
    void ComeBack() {
        game.LoadScene("StandardMenu");
        game.Wait(1);
    }
    void CloseTop() {
        game.PressKey(engine::Key::Escape);
        game.Wait(1);
    }
    static bool ShowsText(const std::string& text) { return NbPlayTests::FindText(text) != nullptr; }
};

} // namespace

TEST_F(Greeting, NewSeasonIsAnnouncedOnceAfterLesson) {
    UserData::Instance()->SetTotalTrophyAmount(5200);
    NbGameManager::advancingDays = 31;
    StandardUIConditions::tutorialActive = [] { return true; };
    ComeBack();
    EXPECT_EQ(UserData::Instance()->TotalTrophies(), 4000);
    EXPECT_FALSE(NbModal::ModalOpen());

    StandardUIConditions::tutorialActive = {};
    ComeBack();
    EXPECT_NE(engine::SceneManager::FindFirst<TrophyResetPopup>(), nullptr);
    EXPECT_FALSE(SeasonCheck::UnseenNewSeason());
    ComeBack();
    EXPECT_EQ(engine::SceneManager::FindFirst<TrophyResetPopup>(), nullptr);
}

TEST_F(Greeting, WaitsForChestAndReward) {
    SeasonCheck::seasonEndTimeTicks = [] { return std::int64_t{1}; };
    NbGameManager::settings.remotePopup = {true, "Hello", "From the makers"};
    game.LoadScene("StandardMenu");
    Chests::OpenChest(*Chests::GetChestInfo(Chests::ChestType::KingChest), 0, false, Chests::ChestOrigin{});
    game.Wait(3);
    EXPECT_FALSE(ShowsText("Season Ended"));
    for (int taps = 0; taps < 60 && !ShowsText("Season Ended"); ++taps) {
        game.Tap(glm::vec2(20, 400));
        CloseTop();
    }
    ASSERT_TRUE(ShowsText("Season Ended"));
    EXPECT_FALSE(ShowsText("From the makers"));
    CloseTop();
    EXPECT_TRUE(ShowsText("From the makers"));

    ComeBack();
    EXPECT_FALSE(NbModal::ModalOpen());
}

TEST_F(Greeting, PurchaseKeepsSalesAway) {
    EXPECT_TRUE(SaleGracePeriod::MayShowExistingSale(true));
    SaleGracePeriod::SetPopupSaleGracePeriod(72);
    SaleGracePeriod::SetPopupSaleGracePeriod(24);
    NbGameManager::advancingDays = 2;
    EXPECT_FALSE(SaleGracePeriod::MayShowExistingSale(false));
    NbGameManager::advancingDays = 4;
    Session::IsNewSession = false;
    EXPECT_TRUE(SaleGracePeriod::MayShowExistingSale(false));
    EXPECT_FALSE(SaleGracePeriod::MayShowExistingSale(true));
}

/// Only the check-in's reward opens above another window.
TEST_F(Greeting, WindowsOpenOneAfterAnother) {
    const auto openWindow = [] {
        EXPECT_EQ(engine::SceneManager::FindAll<NbModal>().size(), 1);
        const NbModal* window = NbModal::Top();
        return window != nullptr ? window->object->name : "none";
    };
    DailySale::Instance().AddSale(
        CurrentSale::Of(*IAPCatalog::Find("sale.week.epics"), NbGameManager::GetUtcNow().AddDays(1).ticks));
    Session::ForceNewSession();
    Session::IsFirstSessionToday = true;
    ComeBack();
    EXPECT_EQ(openWindow(), "DailyCheckIn(Clone)");
    game.Tap("DailyCheckIn(Clone)/Frame/Content/Footer/Collect");
    game.Wait(1);
    EXPECT_EQ(NbModal::Top()->object->name, "Reward");
    CloseTop();
    EXPECT_EQ(openWindow(), "DailyCheckIn(Clone)");
    CloseTop();
    EXPECT_EQ(openWindow(), "PointEventWindow(Clone)") << "a sale must not follow another window";
    CloseTop();
    EXPECT_FALSE(NbModal::ModalOpen());
}
