// Tests the prompts for ratings and consent, and published popups.

#include "engine/window/Window.h"
#include "game/analytics/PlayerStat.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/settings/Experiments.h"
#include "game/core/settings/RemoteSettings.h"
#include "game/core/testers/SROptions.h"
#include "game/liveops/consent/CMPDataAccess.h"
#include "game/liveops/consent/screens/ConsentDialog.h"
#include "game/liveops/popups/CustomPopupDataHandler.h"
#include "game/liveops/rating/UnityRate.h"
#include "game/liveops/rating/screens/RatingPrompt.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/consent/Consent.h"
#include "services/eventlog/EventLog.h"
#include "tests/battle/screens/VisibleMatch.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/Ads.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

namespace {

using services::EventLog;

bool PromptSays(std::string_view text) { return NbPlayTests::FindText(text) != nullptr; }

void SavePromptPicture(const GameDriver& game, const char* name) {
    if (const char* folder = std::getenv("KORVANE_PICTURES")) game.SavePicture(fmt::format("{}/{}.png", folder, name));
}

class Prompts : public testing::Test {
protected:
    Prompts() {
        engine::Window::SetSize({540, 960});
        game.StartGame();
    }
    /// Simulates a return to the menu after a win. Only checks these prompts, since other features open windows, too.
    void ComeBackFromAWin(int trophies) {
        StartupCheck::showsWindows = false;
        game.Wait(1); // lets the greetings of the menu and of a new month pass unseen
        StartupCheck::showsWindows = true;
        Player().SetTotalTrophyAmount(trophies);
        RatingPrompt::checkRateOnReturnToMenu = true;
        StartupCheck::Run(StartupCheck::Step::CustomPopup, StartupCheck::Step::RateDialog);
        game.Wait(1);
    }
    void Tap(std::string_view path) {
        game.Tap(path);
        game.Wait(1.2);
    }
    /// Returns type and detail of each rating event.
    static std::vector<std::string> RatingReports() {
        std::vector<std::string> reports;
        for (auto entry : EventLog::Entries())
            if (entry.name == "Rating")
                reports.push_back(entry.values["type"] + " " + entry.values["type_2"] + entry.values["end_state"]);
        return reports;
    }

    GameDriver game;
};

TEST_F(Prompts, LowRatingAsksForFeedbackThenPauses) {
    ComeBackFromAWin(399);
    EXPECT_FALSE(NbModal::ModalOpen());
    ComeBackFromAWin(400);
    SavePromptPicture(game, "rating-1");
    EXPECT_TRUE(UnityRate::BaseCheck()) << "opening the panel doesn't count as an answer";
    Tap("Star3");
    game.Tap("Feedback/Message");
    game.Type("Größere Türme");
    SavePromptPicture(game, "rating-2");
    Tap("Send");
    EXPECT_FALSE(NbModal::ModalOpen());
    EXPECT_EQ(RatingReports(), (std::vector<std::string>{"impression fake", "rated ", "rated_mail Größere Türme"}));
    const auto alert = std::ranges::find(EventLog::Entries(), "/api/alert", &EventLog::Entry::name);
    ASSERT_NE(alert, EventLog::Entries().end());
    EXPECT_NE(alert->values.at("body").find("Rated 3 of 5 stars: Größere Türme"), std::string::npos);

    NbGameManager::advancingDays = 13;
    EXPECT_FALSE(UnityRate::BaseCheck());
    NbGameManager::advancingDays = 14;
    ComeBackFromAWin(400);
    game.PressKey(engine::Key::Escape);
    game.Wait(1);
    EXPECT_EQ(RatingReports().back(), "not_rated ");
    EXPECT_FALSE(UnityRate::BaseCheck());
}

TEST_F(Prompts, HighRatingLeadsToStore) {
    ComeBackFromAWin(400);
    Tap("Star4");
    EXPECT_FALSE(NbModal::ModalOpen());
    ASSERT_NE(NativeDialog::Current(), nullptr);
    EXPECT_EQ(NativeDialog::Current()->no, "") << "there is no page for ratings";
    NativeDialog::PressYes();
    EXPECT_TRUE(NbPrefs::GetBool("isAppRated"));

    NbGameManager::settings.gameRatingLink = "https://korvane.example/rate";
    int sheets = 1;
    for (int round = 0; round < 4; ++round) {
        NbGameManager::advancingDays += 14;
        ComeBackFromAWin(400);
        EXPECT_FALSE(NbModal::ModalOpen());
        if (NativeDialog::Current() == nullptr) continue;
        ++sheets;
        NativeDialog::PressNo();
    }
    EXPECT_EQ(sheets, 3);

    SROptions::Press("ResetRatingHistory");
    ComeBackFromAWin(400);
    NbPlayTests::ClickButtonWithText(game, "Rate now");
    EXPECT_EQ(std::ranges::count(EventLog::Entries(), "https://korvane.example/rate", &EventLog::Entry::name), 1);
    NbGameManager::advancingDays += 100;
    EXPECT_FALSE(UnityRate::BaseCheck());
}

TEST_F(Prompts, PublishedPopupObeysItsLimits) {
    ComeBackFromAWin(0);
    EXPECT_FALSE(NbModal::ModalOpen()) << "the sample is switched off";
    UnityRate::DisableRate();

    const std::string catalog = R"({"customPopupInfos": [
        {"enabled": true, "prefabName": "Missing", "maxTrophies": 99},
        {"enabled": true, "prefabName": "News", "playerPrefKey": "Old", "maxTrophies": 999, "timeRestricted": true},
        {"enabled": true, "prefabName": "News", "playerPrefKey": "Event", "maxTrophies": 999, "activeEventType": 1},
        {"enabled": true, "prefabName": "News", "playerPrefKey": "News", "maxTrophies": 999, "maxTimesShown": 2}]})";
    LoadedBundles::Add("popups", ContentBundle::Open(ContentBundle::Pack(
                                     "popups", {{"CustomPopupData.json", catalog},
                                                {"News.xml", R"(<object name="News" layout="ui/PopupWindow"/>)"}})));
    AssetManager::onAssetBundlesLoaded();
    CatalogCheck check;
    CustomPopupDataHandler::Instance().Audit(check);
    EXPECT_EQ(check.mistakes.size(), 1u);

    std::string shown;
    for (const int trophies : {50, 1000, 500, 500, 500}) {
        ComeBackFromAWin(trophies);
        shown += NbModal::ModalOpen() ? 'x' : '-';
        if (NbModal::ModalOpen()) game.PressKey(engine::Key::Escape);
        game.Wait(0.5);
    }
    EXPECT_EQ(shown, "--xx-");
    EXPECT_EQ(NbPrefs::GetInt("CustomPopupNews"), 2);
    EXPECT_EQ(NbPrefs::GetInt("CustomPopup"), 0) << "a missing layout doesn't count as shown";
}

TEST_F(Prompts, TestersCanOpenHiddenOnes) {
    SROptions::Set("DataTrackingStyle", "Question");
    const std::pair<const char*, const char*> lines[] = {{"ShowDataTrackingPopup", "select Allow Tracking when"},
                                                         {"ShowConsentPartners", "Partners: House Ads"},
                                                         {"ShowCustomPopup", "Hear ye"},
                                                         {"ShowPlainRatePopup", "Rate now"},
                                                         {"ShowRateMarket", "Rate now"}};
    for (const auto& [line, text] : lines) {
        SROptions::Press(line);
        game.Wait(1);
        EXPECT_TRUE(PromptSays(text)) << line;
        SavePromptPicture(game, line);
        game.PressKey(engine::Key::Escape);
        game.Wait(0.5);
    }
    EXPECT_TRUE(
        ConsentDialog::parseKochavaPartners(R"([{"name": "House Ads Plus"}, {"name": "Owl"}, {"name": "Owlet"}])")
            .ends_with("Store Receipts, Owl"));
}

TEST(UiExperiment, DisablesFourMatchEffects) {
    VisibleMatch match;
    Experiments::Apply({{.experiment = "A", .stringname = "showBuildShine"}}, [](const auto&) { return "1"; });
    TDCore::GameControl::StartGame();
    const auto swells = [&](const char* path) {
        match.game.Wait(0.05);
        return match.game.Find(path).transform.LocalScale().x > 1;
    };
    for (const bool plays : {true, false}) {
        NbGameManager::settings.uiEffectsAB = plays ? 1 : 0;
        match.game.Wait(1);
        TDCore::RscManager::GainRsc(10, true);
        EXPECT_EQ(swells("Hammers/Icon"), plays);
        match.SetHammers(5000);
        EXPECT_EQ(match.Shows("BuildShine"), plays);
        EXPECT_FALSE(match.Shows("Deck/Card1/Shine")) << "a tower is the better buy";

        for (int node = 0; node < 15; ++node) match.Build(0, node);
        EXPECT_EQ(swells("Deck/Card1/Stars"), plays);
        EXPECT_EQ(match.Shows("Deck/Card1/Shine"), plays);
        for (int node = 0; node < 15; ++node) TDCore::TowerManager::RemoveTowerImmediate(match.TowerOn(node));
    }
}

TEST(ConsentForm, AppearsOnlyInEuropeAndIsObeyed) {
    const auto isCounted = [](GameDriver& game) {
        const auto before = std::ranges::count(EventLog::Entries(), "probe", &EventLog::Entry::name);
        PlayerStat().SendEvent("probe");
        game.Wait(0.2);
        return std::ranges::count(EventLog::Entries(), "probe", &EventLog::Entry::name) > before;
    };
    SavedGame saved;
    saved.PlayFromFirstFrame([&](GameDriver& game) {
        game.StartGame();
        EXPECT_EQ(NativeDialog::Current(), nullptr);
        EXPECT_TRUE(isCounted(game));
        EXPECT_EQ(CMPDataAccess::GetGDPRApplicability(), -1);
        const auto login = std::ranges::find(EventLog::Entries(), "login", &EventLog::Entry::name);
        ASSERT_NE(login, EventLog::Entries().end());
        EXPECT_EQ(login->values.at("boss_info"), "false_NOT_DETERMINED_1_0_False_True_False_");
        SROptions::Set("ChangeUMPDebugGeography", 4);
    });
    saved.PlayFromFirstFrame([&](GameDriver& game) {
        game.StartGame();
        EXPECT_FALSE(isCounted(game)) << "not before the player has answered";
        NbPlayTests::ClickButtonWithText(game, "Don't allow");
        EXPECT_FALSE(isCounted(game));
        EXPECT_TRUE(CMPDataAccess::GetUserWasUMPed());
        Ads::WaitUntilReady(game);
    });
    saved.PlayFromFirstFrame([&](GameDriver& game) {
        game.StartGame();
        EXPECT_EQ(NativeDialog::Current(), nullptr);
        EXPECT_FALSE(isCounted(game));
        services::Consent::Instance().ShowPrivacyOptions({});
        NativeDialog::PressYes();
        game.PlayFrames(2);
        EXPECT_TRUE(isCounted(game));
        EXPECT_EQ(CMPDataAccess::GetNumberOfConsentedNetworks(), 1);
        SROptions::Press("ResetUMPConsentInformation");
        EXPECT_EQ(CMPDataAccess::GetPurposeConsents(), "");
    });
}

} // namespace

TEST(RatingPanel, OpensWithoutMenu) {
    GameDriver game;
    game.StartGame();
    SROptions::Press("ShowRatePopupAnywhere");
    game.Wait(1);
    const engine::Ref<engine::SceneObject> panel(&game.Find("TempRateDialogCanvas/PanelAppRating(Clone)"));
    game.Tap("TempRateDialogCanvas/PanelAppRating(Clone)/Frame/Question/Later");
    game.Wait(1);
    EXPECT_FALSE(panel);
}
