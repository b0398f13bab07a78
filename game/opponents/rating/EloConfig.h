#pragma once

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// Rates the player to pick games of the right difficulty. Matches only use this if a tester turns on `RatedTapes`.
namespace DynamicDifficulty {

/// How hard a game is meant to be. Prefs store the numbers, so don't change the order.
enum class GamePhase { WARMUP, ENGAGEMENT, CHALLENGING, VERYHARD, BALANCED, EASY, VERYEASY };
/// Returns BALANCED for anything but the exact names.
GamePhase ParseGamePhase(std::string_view category);

/// Games in which the player's predicted win rate is within a window.
struct WinRateWindow {
    GamePhase category = GamePhase::BALANCED;
    float predictedWinRateMin = 0, predictedWinRateMax = 0;
    bool allowConsecutive = false, allowAfterLoss = false;

    void Describe(engine::Fields& f);
};

/// One of the phases that a new player goes through. It lasts for a number of games or wins.
struct OnBoardingGameMode : WinRateWindow {
    int maxGames = 0, maxWins = 0;
    void Describe(engine::Fields& f);
};

/// One of the categories from which games are drawn, once the phases of a new player are over.
struct MainGameMode : WinRateWindow {
    float chancePercentage = 0;
    bool fallback = false; ///< Whether it can be used instead if a rule forbids the category that was drawn.
    void Describe(engine::Fields& f);
};

struct EloConfigData {
    using Seeds = engine::OrderedMap<std::string, std::vector<std::string>>; ///< The seeds for each mode.

    int version = 2;
    struct EloSettingsData {
        float defaultPlayerElo = 3000;
        int kFactor = 30;
        float scaleDivisor = 400; ///< The player beats a deck rated this much higher in one of eleven games.
        int minGamesForWinRate = 10, lastNGamesWindow = 20;
        void Describe(engine::Fields& f);
    } eloSettings;
    struct WarmupSettingsData {
        int gameCount = 6, winThreshold = 2;
        Seeds seeds;
        void Describe(engine::Fields& f);
    } warmup;
    struct MatchmakingSettingsData {
        int minPoolSize = 50;     ///< The search is widened until it finds more decks than this.
        int expandRangeStep = 50; ///< The search is widened on each side in steps of this many points.
        float forceVeryHardWinRate = 0.8f, forceVeryEasyWinRate = 0.3f, defaultWinRateIfNoData = 0.5f;
        void Describe(engine::Fields& f);
    } matchmaking;
    struct LossConditionData {
        int minMovesToLose = 8;
        bool enableDailyChallengeLossProtection = true, enableNumberedDealEloNeutral = true;
        void Describe(engine::Fields& f);
    } lossCondition;
    struct TierFallbackData {
        int extraEasyElo = 2400, easyElo = 2700, mediumElo = 3000, hardElo = 3400;
        void Describe(engine::Fields& f);
    } tierFallback;
    engine::OrderedMap<std::string, bool> modeElo;
    std::vector<OnBoardingGameMode> onboarding;
    std::vector<MainGameMode> main;

    bool IsEloEnabledForMode(const std::string& mode) const;
    /// Returns what is wrong with the configuration, if anything.
    std::optional<std::string> ValidateConfig() const;
    void Describe(engine::Fields& f);
};

/// The current configuration. It has default values until one is loaded.
class EloConfig {
public:
    inline static std::string DDAGameConfig; ///< The text that `OnboardingPhaseManager::LoadConfig` loads.
    inline static engine::Event<> OnConfigReloaded;

    /// Logs a warning each time until a configuration is loaded.
    static const EloConfigData& Config();
    static bool IsLoaded() { return isLoaded; }

    /// Lists that are missing from the text stay empty. If the text is empty or invalid, the defaults are used.
    static void LoadFromJson(std::string_view json);
    static void Reset();
    static std::string ExportToJson();
    static EloConfigData CreateDefaultConfig();

private:
    static EloConfigData config;
    inline static bool isLoaded = false;
};

} // namespace DynamicDifficulty
