#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/settings/Experiments.h"
#include "game/core/testers/SROptions.h"
#include "game/opponents/library/RatedTapes.h"
#include "game/opponents/rating/BaseDynamicDifficultyController.h"
#include "game/opponents/rating/DifficultyReliefManager.h"
#include "game/opponents/rating/ELOUtils.h"
#include "game/opponents/rating/EloBracketController.h"
#include "game/opponents/rating/OnboardingPhaseManager.h"
#include "game/opponents/rating/SeedEloDatabase.h"
#include "game/opponents/rating/SeedRatingController.h"
#include "game/opponents/rating/screens/EloWarningPopup.h"
#include "game/ui/popups/GenericPopup.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using namespace DynamicDifficulty;
using Rating = BaseDynamicDifficultyController;
using enum GamePhase;

namespace {

std::vector<EloGame> Pool(int count, float lowest, float step) {
    std::vector<EloGame> pool;
    for (int i = 0; i < count; ++i) pool.push_back({.Deck = std::to_string(i), .Elo = lowest + i * step});
    return pool;
}

std::string PhasesServed(bool winning) {
    std::string served;
    for (bool won = false; const auto phase = OnboardingPhaseManager::ProgressOnboardingPhase(won, false);
         won = winning)
        served += engine::NameOf(phase->category).front();
    return served;
}

} // namespace

TEST(Rating, FollowsEloRule) {
    GameDriver game;
    EXPECT_FLOAT_EQ(ELOUtils::PredictedWinRate(3000, 3400), 1 / 11.0f);
    EXPECT_NEAR(ELOUtils::GetTargetedElo(3000, 1), 2201.7, 0.1);
    EXPECT_EQ(ELOUtils::DecompressDeck(ELOUtils::CompressDeck("3:17:200")), "3:17:200");
    EXPECT_THROW(ELOUtils::CompressDeck("3:256"), std::invalid_argument);

    Rating::UpdatePlayerElo(true, 1);
    EXPECT_EQ(Rating::PlayerElo(), 3000) << "no game was served yet";
    Rating::GetEloGame(Pool(1, 3000, 0));
    Rating::UpdatePlayerElo(true, 1);
    EXPECT_EQ(Rating::PlayerElo(), 3015);

    for (int i = 0; i < 30; ++i) {
        if (i == 9) {
            EXPECT_EQ(Rating::GetPlayerWinRate(), 0.5f) << "too few games to tell";
        }
        Rating::UpdateGameResult(i < 15);
    }
    EXPECT_EQ(Rating::GetPlayerWinRate(), 0.25f) << "only the last twenty count";
}

TEST(Rating, OnboardingEndsSoonerForWinners) {
    GameDriver game;
    EXPECT_EQ(OnboardingPhaseManager::ProgressOnboardingPhase(true, true)->category, WARMUP)
        << "a challenge isn't counted";
    EXPECT_EQ(PhasesServed(true), "WWEEC");
    EXPECT_TRUE(OnboardingPhaseManager::OnboardingDone);
    NbPrefs::DeleteAll();
    EXPECT_EQ(PhasesServed(false), "WWWWWWEEECC");
}

TEST(Rating, StreaksForceNextGameButNeverTwice) {
    GameDriver game;
    const auto next = [](GamePhase last, bool won, float winRate) {
        return OnboardingPhaseManager::GetNextMainGameDeck(last, won, winRate)->category;
    };
    EXPECT_EQ(next(EASY, true, 0.8f), VERYHARD);
    EXPECT_EQ(next(EASY, false, 0.3f), VERYEASY);
    EXPECT_EQ(next(VERYEASY, false, 0.3f), BALANCED);
    for (int i = 0; i < 200; ++i) {
        EXPECT_NE(next(VERYHARD, true, 0.9f), VERYHARD);
        EXPECT_NE(next(EASY, false, 0.5f), VERYHARD);
    }
}

TEST(Rating, PicksGamesInRangeWithoutRepeats) {
    GameDriver game;
    const std::vector<EloGame> pool = Pool(400, 2000, 5);
    std::set<std::string> served;
    for (int i = 0; i < 21; ++i) {
        const EloGame* pick = Rating::GetEloGameWithoutProgress(pool, EloConfig::Config().onboarding.front());
        EXPECT_TRUE(pick->Elo >= 2201 && pick->Elo <= 2853) << pick->Elo;
        EXPECT_TRUE(served.insert(pick->Deck).second);
    }

    const std::vector<EloGame> odd{
        {.Deck = "far", .Elo = 1e9f}, {.Deck = "far", .Elo = 1e9f}, {.Deck = "none", .Elo = NAN}};
    EXPECT_EQ(Rating::GetEloGame(odd)->Deck, "far");
    EXPECT_EQ(Rating::GetEloGame({}), nullptr);
}

TEST(Rating, PicksReplaysByDifficulty) {
    GameDriver game;
    EloConfig::LoadFromJson(R"({"matchmaking": {"minPoolSize": 0}, "main": [{"category": "CHALLENGING",
        "predictedWinRateMin": 0.2, "predictedWinRateMax": 0.4, "chancePercentage": 101, "allowAfterLoss": true}]})");
    std::vector<CassetteMetadata> tapes(3);
    tapes[0] = {.path = "easy", .player_wins = 9, .player_loses = 1};
    tapes[1] = {.path = "hard", .player_wins = 3, .player_loses = 7};
    tapes[2] = {.path = "new"};
    EXPECT_EQ(RatedTapes::Pick(tapes).value().path, "hard");
    RatedTapes::CountResult(true);
    EXPECT_NEAR(Rating::PlayerElo(), 3021, 0.1) << "seven in ten would have lost";
    EXPECT_FALSE(RatedTapes::Pick({}));
}

TEST(Rating, IsShownOnlyInItsExperiments) {
    GameDriver game;
    game.StartGame();
    const auto isShownWith = [](const std::vector<ExperimentMapping>& experiments) {
        Experiments::Apply(experiments, [](const std::string&) { return "1"; });
        Rating::RefreshEloVisualsCache();
        return Rating::EnableELOVisuals();
    };
    EXPECT_FALSE(isShownWith({{.experiment = "B", .stringname = "EnableDDA"}}));
    EXPECT_TRUE(isShownWith({{.experiment = "C", .stringname = "EnableEloVisualsNoEloLossPopup"}}));
    EXPECT_FALSE(Rating::ShowEloBar());
    Rating::SetEnableELOVisuals(false);
    EXPECT_FALSE(Rating::EnableELOVisuals());
}

TEST(Rating, ReadsEveryConfigFormat) {
    GameDriver game;
    EXPECT_EQ(EloConfig::Config().ValidateConfig(), std::nullopt);
    EloConfig::LoadFromJson(R"({"version": 5, "minMovesToLose": 3, "lossCondition": {"minMovesToLose": 12},
        "warmup": {"seeds": {"classic": [1, 2]}, "seedsClassic": ["9"]}, "warmupSeeds": {"classic": ["7"], "daily": ["8"]},
        "stockModeElo": {"enableEloClassic": true, "daily": false},
        "main": [{"category": "easy", "predictedWinRateMax": 1, "chancePercentage": 95}]})");
    EloConfig::LoadFromJson(EloConfig::ExportToJson());
    const EloConfigData& config = EloConfig::Config();
    EXPECT_EQ(config.lossCondition.minMovesToLose, 3);
    EXPECT_EQ(config.warmup.seeds.at("classic"), std::vector<std::string>({"1", "2"}));
    EXPECT_EQ(config.warmup.seeds.size(), 2u);
    EXPECT_TRUE(config.IsEloEnabledForMode("classic") && !config.IsEloEnabledForMode("daily"));
    EXPECT_TRUE(config.onboarding.empty());
    EXPECT_EQ(config.main.at(0).category, BALANCED);
    EXPECT_EQ(config.ValidateConfig(), "Main bucket percentages must sum to 100 (got 95)");

    game.ExpectError("Failed to parse config");
    EloConfig::LoadFromJson("{");
    EXPECT_EQ(EloConfig::Config().main.size(), 5u);
}

TEST(Rating, LoadsGamesFromResourcesOrBundle) {
    struct Games : BaseDynamicDifficultyController {
        std::string asked;
        bool bundleHasThem = false;
        void LoadDataFromResources() override { asked += "resources "; }
        bool LoadDataFromRemote(const ContentBundle&) override {
            asked += "bundle ";
            return bundleHasThem;
        }
    };
    static const engine::Registered<Games> registeredGames;
    GameDriver game;
    game.StartGame();
    Games& games = *engine::SceneObject::Create("Games")->AddComponent<Games>();
    games.bundleHasThem = true;
    AssetManager::onAssetBundlesLoaded();
    AssetManager::onAssetBundlesLoaded();
    EXPECT_EQ(games.asked, "bundle resources bundle ");
}

TEST(Rating, KeepsRatedSeeds) {
    GameDriver game;
    SeedEloDatabase& seeds = SeedEloDatabase::Instance();
    seeds.LoadFromJson(
        R"({"version": 4, "none": [], "duel": [{"seed": 1, "elo": 3.5, "wr": 0.25, "winRate": 1}, {"seed": 1, "elo": 2.5}]})");
    seeds.LoadFromJson(R"([{"seed": 9, "elo": 100}])", "coop");
    EXPECT_EQ(seeds.GetAvailableGameTypes(), std::vector<std::string>({"duel", "coop"}));
    EXPECT_EQ(seeds.GetSeedElo("duel", 1), 2.5f);
    EXPECT_EQ(seeds.GetSeedElo("duel", 9), -1);
    EXPECT_EQ(seeds.GetSeedsInEloRange("duel", 2.5f, 3.5f).size(), 2u);

    const std::string duel = seeds.ExportToJson("duel");
    seeds.Clear();
    seeds.LoadFromJson(duel);
    ASSERT_EQ(seeds.GetTotalSeedCount(), 2);
    EXPECT_EQ(seeds.GetPool("duel")[0].elo, 2);
    EXPECT_EQ(seeds.GetPool("duel")[1].elo, 4);
    EXPECT_EQ(seeds.GetPool("duel")[1].winRate, 0.25f);

    seeds.LoadFromJson(R"({"version": null, "coop": [{"seed": 9}]})");
    EXPECT_TRUE(seeds.HasSeed("coop", 9) && seeds.Version == 4);
}

TEST(Rating, PicksSeedsFromDataBundle) {
    struct Seeds : SeedRatingController {
        using SeedRatingController::LoadDataFromRemote;
    } controller;
    const auto bundle = [](const char* file, const char* text) {
        return ContentBundle::Open(ContentBundle::Pack("data", {{file, text}}));
    };
    GameDriver game;
    EXPECT_TRUE(controller.LoadDataFromRemote(*bundle("SeedElo.json", R"({"duel": [{"seed": 7, "elo": 2950}]})")));
    EXPECT_FALSE(controller.LoadDataFromRemote(*bundle("Other.json", "{}")));
    SROptions::Press("PickRatedSeed");
    EXPECT_EQ(SROptions::Get<std::string>("PickedSeed"), "duel 7: 2950");
}

TEST(Rating, FollowsDivisionsAndWarnsOfLoss) {
    GameDriver game;
    game.StartGame();
    auto& brackets = *engine::SceneObject::Create("Brackets")->AddComponent<EloBracketController>();
    EXPECT_EQ(brackets.CurrentBracket()->name, "SILVER II");
    brackets.UnprocessedEloChanges.clear();

    Rating::SetPlayerElo(3150);
    Rating::SetPlayerElo(3099.9f);
    ASSERT_EQ(brackets.UnprocessedEloChanges.size(), 3u) << "a rise is shown in both divisions, a fall in one";
    EXPECT_EQ(brackets.UnprocessedEloChanges[1].from, 3100);
    EXPECT_EQ(brackets.GetNextElo()->name, "SILVER III");
    Rating::SetPlayerElo(10);
    EXPECT_EQ(brackets.GetPreviousElo()->name, "WOOD I");

    Rating::SetPlayerElo(3000);
    Rating::lastPlayedGameElo = 3000;
    bool wentOn = false;
    EloWarningPopup::Open([&] { wentOn = true; });
    game.Wait(0.5);
    EXPECT_EQ(brackets.PredictEloLoss(), 15);
    engine::SceneManager::FindFirst<GenericPopup>()->OnOkButtonClick();
    EXPECT_TRUE(wentOn);
}

TEST(Rating, ReliefStartsAtThirdRestartAndEndsWithWin) {
    GameDriver game;
    Experiments::Apply({{.experiment = "B", .stringname = "EnableDifficultyRelief"}},
                       [](const std::string&) { return "1"; });
    NbGameManager::settings.difficultyReliefThreshold = 3;
    DifficultyReliefManager& relief = DifficultyReliefManager::Instance();
    relief.OnNewGame("hill");
    for (const bool isDue : {false, false, true, true}) EXPECT_EQ(relief.OnGameRestarted(), isDue);
    relief.SaveRetryCount("hill");

    relief.OnNewGame("valley");
    EXPECT_FALSE(relief.IsReliefActiveForCurrentLevel());
    relief.RestoreRetryCount("hill");
    EXPECT_TRUE(relief.IsReliefActiveForCurrentLevel() && relief.IsThresholdReached());
    relief.OnGameWin();
    relief.RestoreRetryCount("hill");
    EXPECT_FALSE(relief.IsReliefActiveForCurrentLevel() || relief.IsThresholdReached());
}

TEST(Rating, ReliefCanBeTestedWithoutExperiment) {
    GameDriver game;
    NbGameManager::settings.difficultyReliefThreshold = 1;
    for (const int variant : {0, 1}) {
        SROptions::Set("VariantOfTested", variant);
        SROptions::Press("StartLevel");
        SROptions::Press("RestartLevel");
        EXPECT_EQ(SROptions::Get<bool>("ReliefIsActive"), variant == 1);
    }
}
