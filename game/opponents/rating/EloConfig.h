#pragma once

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// A hidden rating that picks games of the right difficulty. It stands by itself: no match asks it.
namespace DynamicDifficulty {

/// How hard a game is meant to be. Prefs hold the numbers.
enum class GamePhase { WARMUP, ENGAGEMENT, CHALLENGING, VERYHARD, BALANCED, EASY, VERYEASY };
/// BALANCED for all but the exact names.
GamePhase ParseGamePhase(std::string_view category);

/// Games that the player should win with a chance within a window.
struct WinRateWindow {
    GamePhase category = GamePhase::BALANCED;
    float predictedWinRateMin = 0, predictedWinRateMax = 0;
    bool allowConsecutive = false, allowAfterLoss = false;

    void Describe(engine::Fields& f);
};

/// A new player passes these in turn, each for so many games or wins.
struct OnBoardingGameMode : WinRateWindow {
    int maxGames = 0, maxWins = 0;
    void Describe(engine::Fields& f);
};

/// Afterwards each game is drawn from these.
struct MainGameMode : WinRateWindow {
    float chancePercentage = 0;
    bool fallback = false; ///< It may stand in where a rule refuses what was drawn.
    void Describe(engine::Fields& f);
};

struct EloConfigData {
    using Seeds = engine::OrderedMap<std::string, std::vector<std::string>>; ///< By mode.

    int version = 2;
    struct EloSettingsData {
        float defaultPlayerElo = 3000;
        int kFactor = 30;
        float scaleDivisor = 400; ///< A deck this far above the player is beaten once in eleven games.
        int minGamesForWinRate = 10, lastNGamesWindow = 20;
        void Describe(engine::Fields& f);
    } eloSettings;
    struct WarmupSettingsData {
        int gameCount = 6, winThreshold = 2;
        Seeds seeds;
        void Describe(engine::Fields& f);
    } warmup;
    struct MatchmakingSettingsData {
        int minPoolSize = 50;     ///< The search widens until it has more decks than this,
        int expandRangeStep = 50; ///< by so many points on each side.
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
    /// What is wrong with it, if anything.
    std::optional<std::string> ValidateConfig() const;
    void Describe(engine::Fields& f);
};

/// The configuration in use: the defaults until one is loaded.
class EloConfig {
public:
    inline static std::string DDAGameConfig; ///< The text that `OnboardingPhaseManager::LoadConfig` loads.
    inline static engine::Event<> OnConfigReloaded;

    /// Before one is loaded, every call says so in the log.
    static const EloConfigData& Config();
    static bool IsLoaded() { return isLoaded; }

    /// The lists that a text lacks stay empty. Without a text, or with a broken one, the defaults hold.
    static void LoadFromJson(std::string_view json);
    static void Reset();
    static std::string ExportToJson();
    static EloConfigData CreateDefaultConfig();

private:
    static EloConfigData config;
    inline static bool isLoaded = false;
};

} // namespace DynamicDifficulty
