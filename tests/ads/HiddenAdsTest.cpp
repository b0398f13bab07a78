// Tests banners, interstitials, and the reports on revenue and failures.

#include "engine/platform/Files.h"
#include "game/ads/GameAdManager.h"
#include "game/ads/mediation/ApplovinMaxAdEventListener.h"
#include "game/ads/reports/AdsTracking.h"
#include "game/ads/screens/AdOffer.h"
#include "game/ads/screens/widgets/AdPanel.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Overlay.h"
#include "game/core/testers/SROptions.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "services/ads/AdMediation.h"
#include "services/eventlog/EventLog.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/Ads.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

namespace {

using services::EventLog;

GameAdManager& AdManager() { return *GameAdManager::Instance(); }
bool IsOnScreen(std::string_view name) { return engine::SceneManager::FindObject(name) != nullptr; }
auto CountEvents(const std::string& name) {
    return std::ranges::count(EventLog::Entries(), name, &EventLog::Entry::name);
}

void EndMatch(const char* endState) {
    PlayerStat stat;
    stat.endState = endState;
    stat.SendEvent("Level Complete");
}

void StartWithSampleUnits(GameDriver& game) {
    game.StartGame();
    SROptions::Set("UseSampleAdUnits", true);
    Ads::WaitUntilReady(game);
}

TEST(HiddenAds, NeverAppearWithShippedSettings) {
    GameDriver game;
    game.StartGame();
    Ads::WaitUntilReady(game);
    for (int win = 0; win < 12; ++win) EndMatch("success");
    game.Wait(20);
    SROptions::Press("ShowInterstitial");
    game.Wait(1);
    EXPECT_FALSE(IsOnScreen("AdBanner") || IsOnScreen("CloseAd"));
    EXPECT_EQ(AdsTracking::Instance().Info().interstitial.afterCheckCounter.at(AdCheckResult::NO_AD_UNIT_ID), 1);

    AdManager().StartAdSdk(); // as when the connection returns
    EXPECT_EQ(AdManager().rules.CanShowAds(AdType::Rewarded, true), AdCheckResult::ShowAds);
}

TEST(HiddenAds, StartAtTenthWinAndKeepCooldown) {
    GameDriver game;
    StartWithSampleUnits(game);
    SROptions::Set("xGames", 9);
    EndMatch("FAILED");
    game.Wait(0.5);
    EXPECT_FALSE(IsOnScreen("TowersBanner(Clone)") || SROptions::Get<bool>("HasInterstitialFill"));
    EndMatch("draw");
    game.Wait(14);
    EXPECT_TRUE(IsOnScreen("TowersBanner(Clone)"));

    SROptions::Press("ShowInterstitial");
    game.Wait(1);
    game.Tap("CloseAd");
    game.Wait(3.9);
    EXPECT_TRUE(SROptions::Get<bool>("HasInterstitialFill"));
    const auto verdict = [] { return AdManager().rules.CanShowAds(AdType::Interstitial, false); };
    EXPECT_EQ(verdict(), AdCheckResult::CoolDownInEffect15);
    game.Wait(1.5);
    EXPECT_EQ(verdict(), AdCheckResult::CoolDownInEffect10);
    NbPrefs::SetBool("INCENT_USER", true);
    EXPECT_EQ(verdict(), AdCheckResult::ShowAds);
    NbGameManager::showAds = false;
    EXPECT_EQ(verdict(), AdCheckResult::ShowAdsFalse);
    EXPECT_EQ(AdManager().rules.CanShowAds(AdType::Rewarded, true), AdCheckResult::ShowAds);
}

TEST(HiddenAds, OfferFollowsEverySecondInterstitial) {
    GameDriver game;
    StartWithSampleUnits(game);
    SROptions::Set("xGames", 10);
    EndMatch("success");
    SROptions::Press("AddPostInterstitialSample");
    SROptions::Press("AddPostInterstitialSample");
    game.frameSeconds = 0.25;
    for (const bool fails : {false, true, false}) {
        EXPECT_EQ(NbPlayTests::FindText("Sample offer"), nullptr);
        services::AdMediation::Instance().market = {.displayFails = fails, .instant = true};
        game.Wait(15);
        SROptions::Press("ShowInterstitial");
        game.Wait(1);
    }
    EXPECT_NE(NbPlayTests::FindText("That was interstitial 2"), nullptr);
}

TEST(HiddenAds, WidgetsToggleBannerAndPayForAd) {
    GameDriver game;
    StartWithSampleUnits(game);
    SROptions::Set("xGames", 10);
    EndMatch("success");
    SROptions::Press("DisableBannerAds");
    const auto bannerAfter = [&](const std::function<void()>& step) {
        step();
        game.Wait(1);
        return IsOnScreen("TowersBanner(Clone)");
    };
    EXPECT_FALSE(bannerAfter([] {}));
    EXPECT_TRUE(bannerAfter([] { SROptions::Press("ShowAdWidgets"); }));
    EXPECT_FALSE(bannerAfter([&] { game.Tap("Cover"); }));
    EXPECT_FALSE(bannerAfter([] { SROptions::Press("EnableBannerAds"); }));
    EXPECT_TRUE(bannerAfter([&] { game.PressKey(engine::Key::Escape); }));

    const int coins = Player().FreemiumCurrency();
    SROptions::Press("ShowRewardedAd");
    Ads::Watch(game);
    EXPECT_EQ(Player().FreemiumCurrency(), coins + 50);
    EXPECT_FALSE(bannerAfter([&] { game.PressKey(engine::Key::Escape); }));

    EXPECT_EQ(AdPanel::GetBannerHeight(800, 160), 90);
    EXPECT_EQ(AdPanel::GetBannerHeight(800, 240), 64);
}

TEST(HiddenAds, DummyAdPaysOnceAndOpensLinkedApp) {
    GameDriver game;
    services::AdMediation::Instance().market.noFill = true;
    game.StartGame();
    game.Wait(2);
    SROptions::Set("UseDummyRewardedAds", true);
    EXPECT_FALSE(AdOffer::IsReady()) << "only for testers";
    testers::enabled = true;
    const auto& overlays = testers::Overlay::All();
    EXPECT_TRUE(std::ranges::any_of(overlays, [](const testers::Overlay* overlay) {
        return std::string_view(overlay->name) == "AdEventGUIPrinter" &&
               overlay->text().find("R : Rewarded fail") != std::string::npos;
    }));

    int paid = 0;
    AdOffer::Play("coop", [&](bool isRewarded) { paid += isRewarded; });
    const auto links = [] { return std::ranges::count(EventLog::Entries(), "link", &EventLog::Entry::channel); };
    game.PlayFrames();
    game.Tap("Ad/Host");
    EXPECT_EQ(links(), 0);
    SROptions::Press("LinkSampleApp");
    game.Tap("Ad/Host");
    EXPECT_EQ(links(), 1);
    Ads::Watch(game);
    EXPECT_EQ(paid, 1);
    NbPlayTests::ClickButtonWithText(game, "Sample App");
    EXPECT_EQ(links(), 2);
}

TEST(HiddenAds, RetryDelayGrowsUpToLimit) {
    GameDriver game;
    game.StartGame();
    const auto delays = [] {
        std::vector<double> seconds;
        for (const int fails : {1, 2, 3, 9}) seconds.push_back(ApplovinMaxAdEventListener::GetRetryDelay(fails));
        return seconds;
    };
    EXPECT_EQ(delays(), (std::vector<double>{2, 4, 4, 4}));
    NbGameManager::settings.maxAdRefetchDelay = 1000;
    EXPECT_EQ(delays(), (std::vector<double>{2, 4, 8, 64}));
    NbPrefs::SetBool("INCENT_USER", true);
    EXPECT_EQ(delays(), (std::vector<double>{2, 4, 8, 8}));
}

TEST(HiddenAds, AverageLoadTimeIsRight) {
    constexpr std::int64_t second = engine::Clock::ticksPerSecond;
    std::vector<AdsTrackingInfo::Moment> moments;
    EXPECT_EQ(AdsTrackingInfo::GetAverageAdLoadTime(moments), 0);
    moments.push_back({10 * second});
    EXPECT_EQ(AdsTrackingInfo::GetAverageAdLoadTime(moments), -1);
    moments.insert(moments.end(), {{0, "x42"}, {13 * second}, {20 * second}, {20 * second}});
    EXPECT_EQ(AdsTrackingInfo::GetAverageAdLoadTime(moments), 3.33);
}

TEST(HiddenAds, NextRunReportsRevenueAndFailuresOnce) {
    SavedGame saved;
    const auto run = [&](const std::function<void(GameDriver&)>& play) {
        saved.PlayFromFirstFrame([&](GameDriver& game) {
            engine::WriteFile(saved.File("published-settings.json"), R"({"sendADIssueTrackingEvent": true})");
            game.StartGame();
            Ads::MakeInstant(game);
            play(game);
        });
    };
    run([](GameDriver& game) {
        EXPECT_EQ(CountEvents("ad_fail_data"), 0);
        SROptions::Set("sendAdRevenueEventToAttributionPartner", true);
        SROptions::Set("AdRevenue", 0.25);
        game.Focus(false);
        game.Wait(3.1);
        game.Focus(true);
        for (int ad = 0; ad < 2; ++ad) {
            AdOffer::Play("coop", [](bool) {});
            game.PlayFrames(4);
        }
        EXPECT_EQ(CountEvents("ad_impression"), 2);
    });
    run([](GameDriver&) {
        EXPECT_EQ(CountEvents("Start Trial"), 1);
        EXPECT_GT(CountEvents("ltv_25"), 0);
        EXPECT_EQ(CountEvents("ltv_50"), 0) << "the limit must be exceeded";
        const auto report = std::ranges::find(EventLog::Entries(), "ad_fail_data", &EventLog::Entry::name);
        ASSERT_NE(report, EventLog::Entries().end());
        EXPECT_EQ(report->values.at("type"), "B_0_0_I_0_0_R_3_0");
        EXPECT_TRUE(report->values.at("game_mode_2").starts_with("R_0_2_1_0_"));
        EXPECT_EQ(report->values.at("counter"), "x3-4_0");
    });
    run([](GameDriver&) { EXPECT_EQ(CountEvents("Start Trial") + CountEvents("ltv_25"), 0); });
}

} // namespace
