#include "engine/core/Json.h"
#include "engine/window/Window.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cinema/AdCinema.h"
#include "game/cinema/CinemaPrize.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/testers/SROptions.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/device/AudioManager.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/framework/NbModal.h"
#include "tests/shop/Shopping.h"
#include "tests/support/Ads.h"
#include "tests/support/GameDriver.h"
#include "tests/support/ScreenCheck.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {

class Cinema : public testing::Test, public engine::Subscriber {
protected:
    Cinema() {
        game.StartGame();
        game.Wait(1);
    }
    static UserData& User() { return *UserData::Instance(); }
    static bool Shows(std::string_view path) { return engine::SceneManager::FindObject(path) != nullptr; }

    /// Opens a path with these items: 300 coins, strike, 6 rare cards, 8 gems, strike, 24 common cards, strike, a
    /// legendary card, a gold chest.
    void OpenKnownPath() {
        User().SetTotalTrophyAmount(600);
        User().userDataInfo.cinema.cinemaEntries.clear();
        AdCinema::SetPath(101, CinemaTheme::Generic);
        game.Wait(1);
        Shopping::TapInCarousel(game, "CinemaCarouselItem(Clone)");
        game.Wait(1);
    }
    void Tap(std::string_view path) {
        game.Tap(path);
        game.Wait(1.2);
    }
    void CloseReward() {
        game.Wait(1.5);
        game.PressKey(engine::Key::Escape);
        game.Wait(1);
    }
    void Picture(const char* name) const {
        if (const char* folder = std::getenv("KORVANE_PICTURES"))
            game.SavePicture(fmt::format("{}/{}.png", folder, name));
    }
    static void FinishPath() {
        for (int slot = 0; slot < CinemaPath::length; ++slot) {
            AdCinema::UnlockEntry(AdCinema::TicketFor(slot));
            User().userDataInfo.cinema.cinemaEntries[slot].Claimed = true;
        }
    }

    std::set<std::string> heard;
    GameDriver game;
};

TEST_F(Cinema, OpensCurtainsUntilThirdStrike) {
    engine::Window::SetSize({540, 960});
    EXPECT_FALSE(Shows("CinemaCard")) << "not below 600 trophies";
    OpenKnownPath();
    Picture("cinema-1");
    const int coins = User().FreemiumCurrency();
    Tap("Curtain5");
    EXPECT_EQ(game.TextOf("Curtain5/Stage/Shown/Prize/Amount"), "300") << "the middle curtain is free";
    EXPECT_EQ(User().FreemiumCurrency(), coins);
    game.Tap("Curtain5");
    EXPECT_FALSE(AdCinema::ClaimEntry(4));
    EXPECT_EQ(User().FreemiumCurrency(), coins + 300);
    CloseReward();

    Ads::WaitUntilReady(game);
    game.Tap("Curtain9");
    Ads::Leave(game);
    EXPECT_EQ(AdCinema::GetCurrentPathIndex(), 1);
    game.Tap("Curtain9");
    Ads::Watch(game);
    EXPECT_EQ(AdCinema::GetRemainingHearts(), 2);
    EXPECT_TRUE(Shows("Heart3/Whole")) << "the heart must not reveal the strike before the curtain does";
    game.Wait(0.95);
    EXPECT_FALSE(Shows("Heart3/Whole"));
    Picture("cinema-2");

    Ads::MakeInstant(game);
    AudioManager::onEffectPlayedE.Subscribe(this,
                                            [this](const engine::Sound& clip, float) { heard.insert(clip.Name()); });
    for (const char* curtain : {"Curtain1", "Curtain2", "Curtain3", "Curtain4", "Curtain6"}) Tap(curtain);
    for (const char* card : {"Sounds/Card_Rare", "Sounds/Card_Common"}) EXPECT_TRUE(heard.contains(card)) << card;
    game.Wait(2);
    Picture("cinema-3");
    EXPECT_EQ(AdCinema::GetRemainingHearts(), 0);
    EXPECT_TRUE(Shows("Curtain7/Missed"));
    EXPECT_EQ(game.TextOf("Curtain7/Stage/Shown/Prize/Amount"), "Legendary");
    EXPECT_FALSE(AdCinema::ClaimEntry(6));
    EXPECT_FALSE(Shows("RevealAll"));
    EXPECT_EQ(AdCinema::ClaimableCount(), 3);

    ScreenCheck check;
    check.CheckScreen("EN", &game.Find("Windows"));
    EXPECT_EQ(check.faults, std::set<std::string>());
    Tap("GameOver");
    EXPECT_FALSE(NbModal::ModalOpen());
    Picture("cinema-4");
}

TEST_F(Cinema, OpensFromOtherButtons) {
    engine::Window::SetSize({540, 960});
    SROptions::Press("ShowAdWidgets");
    game.Wait(1);
    Picture("cinema-5");
    Tap("Toast");
    EXPECT_FALSE(Shows("Curtains")) << "not below 600 trophies";
    User().SetTotalTrophyAmount(600);
    Tap("Toast");
    EXPECT_TRUE(Shows("Curtains"));
}

TEST_F(Cinema, RevealsAllForGemsOnce) {
    OpenKnownPath();
    User().SetPremiumCurrency(449);
    Tap("RevealAll");
    EXPECT_EQ(User().PremiumCurrency(), 449);
    EXPECT_FALSE(Shows("Curtains"));
    EXPECT_EQ(AdCinema::GetCurrentPathIndex(), 0);
    game.PressKey(engine::Key::Escape);
    game.Wait(1);

    User().SetPremiumCurrency(900);
    OpenKnownPath();
    Tap("RevealAll");
    EXPECT_FALSE(AdCinema::BuyReveal());
    EXPECT_EQ(User().PremiumCurrency(), 450);
    EXPECT_EQ(AdCinema::GetRemainingHearts(), 3);
    ASSERT_EQ(AdCinema::ClaimableCount(), 6);

    const auto ownedLegendaries = [] {
        return std::ranges::count_if(Inventory::Instance()->playerInfoStatic,
                                     [](const auto* card) { return card->rarity == "Legendary" && !card->IsLocked(); });
    };
    const auto before = ownedLegendaries();
    const int coins = User().FreemiumCurrency();
    EXPECT_TRUE(AdCinema::ClaimEntry(7));
    EXPECT_EQ(ownedLegendaries(), before + 1);
    EXPECT_TRUE(AdCinema::ClaimEntry(8));
    EXPECT_GT(User().FreemiumCurrency(), coins) << "the chest contains coins";
}

TEST_F(Cinema, GivesOnePathADay) {
    std::map<CinemaTheme, int> days;
    int luckyPaths = 0;
    for (int day = 0; day < 800; ++day) {
        ASSERT_FALSE(AdCinema::IsPathFinished()) << "day " << day;
        ++days[AdCinema::CurrentTheme()];
        FinishPath();
        luckyPaths += std::ranges::any_of(AdCinema::UserEntries(), [](const CinemaEntry& entry) {
            return entry.Unlocked && entry.Type.ends_with("Legendary");
        });
        for (const int offset : {day, day - 3}) {
            NbGameManager::advancingDays = offset;
            AdCinema::CheckForNewPath();
            ASSERT_TRUE(AdCinema::IsPathFinished()) << "day " << day;
        }
        NbGameManager::advancingDays = day + 1;
        AdCinema::CheckForNewPath();
    }
    EXPECT_EQ(days.size(), 4u);
    for (const auto& [theme, count] : days) EXPECT_EQ(count, 200);
    EXPECT_NEAR(luckyPaths, 800 / 12, 25);
}

TEST_F(Cinema, LateAdOpensNothingInNextPath) {
    OpenKnownPath();
    const AdCinema::Ticket late = AdCinema::TicketFor(0);
    FinishPath();
    game.Wait(3);
    engine::Clock::AdvanceForTest(AdCinema::NextReset().SecondsSince(NbGameManager::GetUtcNow()));
    game.Wait(2);
    EXPECT_TRUE(Shows("Curtain5/Locked")) << "only the first path has a free curtain";
    EXPECT_TRUE(Shows("Heart3/Whole"));
    EXPECT_FALSE(AdCinema::UnlockEntry(late));
}

TEST_F(Cinema, DoubleTapBesidePrizeBuysNothing) {
    OpenKnownPath();
    User().SetPremiumCurrency(900);
    const glm::vec2 price = game.PositionOf("RevealAll");
    Tap("Curtain5");
    Tap("Curtain5");
    game.Wait(1);
    game.Tap(price); // closes the prize's window
    game.Wait(0.2);
    game.Tap(price);
    game.Wait(1);
    EXPECT_EQ(User().PremiumCurrency(), 900);
}

TEST_F(Cinema, KeepsPrizesOfRemovedPath) {
    OpenKnownPath();
    AdCinema::UnlockEntry(AdCinema::TicketFor(0));
    User().userDataInfo.cinema.currentCinemaUid = 999;
    NbGameManager::advancingDays = 2;
    AdCinema::CheckForNewPath();
    EXPECT_FALSE(AdCinema::CanUnlock(1));
    EXPECT_FALSE(AdCinema::BuyReveal());

    const int coins = User().FreemiumCurrency();
    EXPECT_TRUE(AdCinema::ClaimEntry(0));
    EXPECT_EQ(User().FreemiumCurrency(), coins + 300);
    AdCinema::CheckForNewPath();
    EXPECT_TRUE(AdCinema::CanUnlock(0));
}

TEST_F(Cinema, RejectsUnfairOrBrokenCatalogs) {
    using nlohmann::json;
    const json shipped = json::parse(AssetManager::LoadCinemaData().value());
    for (const char* theme : {"GenericTheme", "AttackTheme", "EconomyTheme", "SupportTheme"})
        for (const json& path : shipped[theme]["Cinema"]) {
            int strikes = 0;
            for (int item = 1; item <= 5; ++item) strikes += path[fmt::format("item_{}", item)] == "X";
            EXPECT_LT(strikes, 3) << path["path_uid"];
        }

    const std::string first = "/GenericTheme/Cinema/0/";
    const std::tuple<std::string, json, const char*> cases[] = {{"/theme_cycle_payer", json::array(), "is empty"},
                                                                {"/theme_cycle_nonpayer/0", 5, "no theme 5"},
                                                                {first + "path_uid", 201, "two paths"},
                                                                {first + "path_weight", 0, "weight"},
                                                                {first + "item_1", "", "item_1"},
                                                                {first + "item_1", "Chest:Shoebox_1", "item_1"},
                                                                {first + "item_2", "Coins:5", "2 strikes"},
                                                                {first + "item_1", "Gems:442", "pay for opening"},
                                                                {first + "cardpool", "Puddle", "unknown pool"}};
    for (const auto& [where, value, mistake] : cases) {
        json changed = shipped;
        changed[json::json_pointer(where)] = value;
        const auto catalog = engine::FromJson<AdCinemaCatalog>(changed.dump());
        CatalogCheck check;
        catalog.Check(check);
        if (check.mistakes.empty()) catalog.Audit(check);
        ASSERT_EQ(check.mistakes.size(), 1u) << where;
        EXPECT_NE(check.mistakes[0].find(mistake), std::string::npos) << check.mistakes[0];
    }
}

} // namespace
