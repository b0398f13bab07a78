#include "engine/core/Json.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/window/Window.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/testers/SROptions.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"
#include "game/progression/road/screens/ArenaRoad.h"
#include "game/progression/road/screens/ArenaRoadSection.h"
#include "game/progression/road/screens/TrophyReward.h"
#include "game/ui/kit/ClaimMarks.h"
#include "services/network/Network.h"
#include "services/signin/SignIn.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/ScreenCheck.h"

#include <gtest/gtest.h>

namespace {

TrophyRewardInfo CoinsAt(int trophy, int upgradeLevel = 0) {
    return {{"Gold", 10, "", 0, 1000 + trophy}, trophy, upgradeLevel};
}

ArenaCatalog ArenasEvery400() {
    ArenaCatalog catalog;
    for (int id = 0; id < 5; ++id) catalog.arena.push_back({.id = id, .trophyMin = 400 * id});
    return catalog;
}

class Road : public testing::Test {
protected:
    GameDriver game;
    void SetUp() override {
        engine::Window::SetSize({540, 960});
        game.StartGame();
        game.Wait(1);
    }
    static UserData& Player() { return *UserData::Instance(); }
    void OpenAt(int trophies) {
        Player().SetTotalTrophyAmount(trophies);
        game.Tap("Stage/Road");
        game.Wait(1);
    }
    engine::SceneObject& Tile(int uniqueId) const {
        return *game.Get<ArenaRoad>("ArenaRoad(Clone)").FindReward(uniqueId)->object->Find("Lane0/Tile");
    }
    ClaimState StateOf(int uniqueId) const { return Tile(uniqueId).GetComponent<ClaimMarks>()->State(); }
    void TapReward(int uniqueId) {
        game.Tap(Tile(uniqueId).Path());
        game.Wait(1);
    }
};

} // namespace

TEST_F(Road, ListsRewardsAndArenasInOrder) {
    const ArenaRoadData road({CoinsAt(0), CoinsAt(300), CoinsAt(700)}, ArenasEvery400());
    std::string steps;
    for (const auto& step : road.SectionInfos())
        steps += fmt::format("{}{} ", step.IsReward() ? 'r' : 'a', step.trophy);
    EXPECT_EQ(steps, "r0 a0 r300 a400 r700 a800 ");
    for (const auto [trophies, level, next] : {std::array{0, 1, 300}, {399, 2, -1}, {550, 3, 700}, {9000, 5, -1}}) {
        Player().SetTotalTrophyAmount(trophies);
        EXPECT_EQ(road.GetHighestRewardLevel(), level);
        EXPECT_EQ(road.NextReward() != nullptr ? road.NextReward()->trophy : -1, next);
    }
    EXPECT_EQ(ArenaRoadData().GetHighestRewardLevel(), -1);
}

TEST_F(Road, CriticalDamageCountsOnlyOnUpgradeRoad) {
    const int own = static_cast<int>(ArenaRoadData::CritPercentage());
    const ArenaRoadData road({CoinsAt(10, own), CoinsAt(20, own + 1), CoinsAt(30, 0)}, ArenasEvery400());
    Player().SetTotalTrophyAmount(30);
    NbGameManager::settings.useUpgradeRoad = true;
    EXPECT_EQ(road.GetHighestRewardLevel(), 1);
    EXPECT_EQ(road.UnclaimedRewardsCount(), 2);
    EXPECT_EQ(road.ClaimAll(), 2);
    NbGameManager::settings.useUpgradeRoad = false;
    EXPECT_EQ(road.UnclaimedRewardsCount(), 1);
    EXPECT_EQ(road.ClaimAll(), 1);
}

TEST_F(Road, ImpossibleRewardBlocksNoOther) {
    TrophyRewardInfo broken = CoinsAt(10);
    broken.rewardType = "Moon";
    Player().SetTotalTrophyAmount(30);
    game.ExpectError("can't be given");
    EXPECT_EQ(ArenaRoadData({broken, CoinsAt(20)}, ArenasEvery400()).ClaimAll(), 1);
    EXPECT_FALSE(Player().HasReceivedReward(broken.uniqueID));

    CatalogCheck check;
    TrophyRewardCatalog{{broken, CoinsAt(20), CoinsAt(7000)}}.Audit(check);
    EXPECT_EQ(check.mistakes.size(), 2u);
}

TEST_F(Road, OneTapClaimsAllReachedRewards) {
    Player().SetTotalTrophyAmount(60);
    game.PlayFrames(2);
    EXPECT_EQ(game.TextOf("Road/Waiting"), "3");
    EXPECT_FLOAT_EQ(game.Get<engine::Slider>("Road/Progress/Way").Value(), 0.75f);
    OpenAt(60);
    EXPECT_EQ(StateOf(4), ClaimState::Next);
    TapReward(4);
    EXPECT_NE(NbPlayTests::FindText("Reward unlocks at 75 trophies!"), nullptr);
    EXPECT_EQ(Player().ClaimedTrophyRewardsCount(), 0);

    game.Wait(4); // until the toast has gone
    TapReward(3);
    EXPECT_EQ(Player().ClaimedTrophyRewardsCount(), 3);
    NbPlayTests::ClickButtonWithText(game, "Continue");
    game.Wait(1);
    EXPECT_EQ(NbModal::Top()->object->name, "ArenaRoad(Clone)");
    for (const int id : {1, 2, 3}) EXPECT_EQ(StateOf(id), ClaimState::Claimed);
    const int coins = Player().FreemiumCurrency();
    TapReward(3);
    EXPECT_EQ(Player().FreemiumCurrency(), coins);
    EXPECT_FALSE(game.Find("Stage/Road").Find("Waiting")->IsActive());

    game.Tap("Footer/Battle");
    game.WaitUntil([] { return engine::SceneManager::ActiveName() == "Main"; }, 60);
}

TEST_F(Road, RepeatedTapsStartNoDuel) {
    OpenAt(60);
    const glm::vec2 key = game.PositionOf("Footer/Collect");
    // The taps claim the rewards and close their popup. By then the button says "Battle".
    for (const double wait : {1.0, 0.3, 1.0}) {
        game.Tap(key);
        game.Wait(wait);
    }
    EXPECT_EQ(NbModal::Top()->object->name, "ArenaRoad(Clone)");
}

TEST_F(Road, RefusedClaimStaysOpen) {
    services::SignIn::Instance().SignInAnonymously({}); // only players with a copy in the cloud need a connection
    OpenAt(10);
    services::Network::kind = services::Network::Kind::None;
    TapReward(1);
    EXPECT_EQ(StateOf(1), ClaimState::Claimable);
    EXPECT_EQ(Player().ClaimedTrophyRewardsCount(), 0);
}

TEST_F(Road, FitsEveryLanguage) {
    ScreenCheck check;
    NbGameManager::settings.useUpgradeRoad = true;
    for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
        LocalizationManager::SetLocalizedLanguage(language.languageCode);
        game.Wait(2);
        OpenAt(4200);
        check.CheckScreen(language.languageName, &game.Find("Windows"));
        check.CheckScreen(language.languageName, &game.Find("Stage/Road"));
        game.PressKey(engine::Key::Escape);
        game.Wait(0.5);
    }
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

TEST_F(Road, RowClaimsOneRewardPerTap) {
    const auto tiles = TrophyReward::RewardsAndArenas({CoinsAt(100), CoinsAt(400), CoinsAt(900)}, ArenasEvery400());
    std::string row;
    for (const auto& tile : tiles) row += fmt::format("{}{} ", tile.uniqueID < 0 ? 'a' : 'r', tile.trophy);
    EXPECT_EQ(row, "r100 r400 a800 r900 a1200 ");
    EXPECT_FLOAT_EQ(TrophyReward::ProgressOf(tiles, 500), 0.35f);
    EXPECT_FLOAT_EQ(TrophyReward::ProgressOf(tiles, 50), 0.05f);

    Player().SetTotalTrophyAmount(80);
    SROptions::Press("ShowTrophyRewardRow");
    game.Wait(1);
    game.Tap("Footer/NextArena");
    game.Wait(2);
    game.Tap("Footer/ToTrophiesPrev");
    game.Wait(2);
    game.Tap("At75/Tile");
    EXPECT_TRUE(Player().HasReceivedReward(4));
    EXPECT_EQ(Player().ClaimedTrophyRewardsCount(), 1);
}
