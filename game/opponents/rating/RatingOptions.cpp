/*
 * Gives testers a menu for the rating code: values to read or change, actions to run and an
 * overlay with the current rating. The tables tie their entries to functions and variables, mostly
 * of the rating classes, so most values are fetched when asked for rather than copied here. To try
 * out seeds, a tester loads a list, runs PickRatedSeed and reads the result in PickedSeed.
 */
#include "engine/scene/Scene.h"
#include "game/core/testers/Overlay.h"
#include "game/opponents/library/RatedTapes.h"
#include "game/opponents/rating/BaseDynamicDifficultyController.h"
#include "game/opponents/rating/DifficultyReliefManager.h"
#include "game/opponents/rating/EloBracketController.h"
#include "game/opponents/rating/OnboardingPhaseManager.h"
#include "game/opponents/rating/SeedEloDatabase.h"
#include "game/opponents/rating/SeedRatingController.h"
#include "game/persistence/prefs/PrefOption.h"

namespace RatingOptions {
namespace {

using namespace DynamicDifficulty;
using Rating = BaseDynamicDifficultyController;

bool overrideK = false, overrideDeckMatchEloWinRate = false;
constexpr testers::Details quiet{.announced = ""};
constexpr auto refresh = &Rating::RefreshEloVisualsCache;

// The text has to be stored first, because LoadConfig() reads it from DDAGameConfig. FaultOfConfig
// then shows what ValidateConfig() says about the configuration in use.
void UseConfig(const std::string& json) {
    EloConfig::DDAGameConfig = json;
    OnboardingPhaseManager::LoadConfig();
}

void StartSeedRating() {
    if (engine::SceneManager::FindFirst<SeedRatingController>() == nullptr)
        engine::SceneObject::Create("SeedRating")->AddComponent<SeedRatingController>();
}

// Keeps the last pick as text for the PickedSeed option. It is empty until PickRatedSeed() runs,
// and "none" if that found no game.
std::string pickedSeed;

void PickRatedSeed() {
    const std::vector<EloGame> pool = SeedRatingController::Pool();
    const EloGame* game = Rating::GetEloGame(pool);
    // The details are copied into text here because `game` may point into `pool`, which ends with
    // this function.
    pickedSeed = game != nullptr ? fmt::format("{} {}: {:.0f}", game->GameType, game->Deck, game->Elo) : "none";
}

DifficultyReliefManager& Relief() { return DifficultyReliefManager::Instance(); }

// An entry with a getter alone is for reading; a second function takes what the tester enters.
// LoadRatedSeeds has nothing to show, so its getter returns empty text.
const testers::Option options[] = {
    {"DDA", "PlayerElo", &Rating::PlayerElo, &Rating::SetPlayerElo, {.step = 50, .announced = ""}},
    {"DDA", "OverrideK", &overrideK, quiet},
    {"DDA", "OverrideDeckMatchEloWinRate", &overrideDeckMatchEloWinRate, quiet},
    {"DDA", "PickReplaysByElo", &RatedTapes::areOn},
    {"DDA", "DDAGameConfig", [] { return EloConfig::DDAGameConfig; }, &UseConfig, quiet},
    {"DDA", "FaultOfConfig", [] { return EloConfig::Config().ValidateConfig().value_or("none"); }},
    {"DDA", "LoadRatedSeeds", [] { return std::string(); },
     [](const std::string& json) { SeedEloDatabase::Instance().LoadFromJson(json); }, quiet},
    {"DDA", "RatedSeeds", [] { return SeedEloDatabase::Instance().GetTotalSeedCount(); }},
    {"DDA", "PickedSeed", [] { return pickedSeed; }},
    {"DDA - Elo Visuals", "EnableELOVisuals", &Rating::EnableELOVisuals, &Rating::SetEnableELOVisuals},
    {"Difficulty Relief", "ReliefIsActive", [] { return Relief().IsReliefActiveForCurrentLevel(); }},
    {"Difficulty Relief", "RestartsOfLevel", [] { return Relief().retryCount; }},
};

// The relief actions report a start, a restart or a win to DifficultyReliefManager without a level
// being played. ReliefIsActive and RestartsOfLevel show the effect.
const testers::Action actions[] = {
    {"DDA", "LoadRatedSeedsOfBundle", &StartSeedRating},
    {"DDA", "PickRatedSeed", &PickRatedSeed},
    {"Difficulty Relief", "StartLevel", [] { Relief().OnNewGame("tested"); }},
    {"Difficulty Relief", "RestartLevel", [] { Relief().OnGameRestarted(); }},
    {"Difficulty Relief", "WinLevel", [] { Relief().OnGameWin(); }},
};

// These options are only stored. The rules use the published settings and the experiments instead.
const testers::PrefOption prefs[] = {
    {"DDA", "OverrideEnablelingDDA", false, quiet, refresh},
    {"DDA", "EnableDDA", false, quiet, refresh},
    {"DDA", "QuickLose", false, quiet},
    {"DDA", "K", 16, quiet},
    {"DDA", "DeckMatchEloWinRate", 0.6f, {.step = 0.05, .announced = ""}},
    {"DDA - Elo Visuals", "OverrideEnableEloVisual", false, quiet, refresh},
    {"DDA - Elo Visuals", "EnableEloVisual", true, quiet, refresh},
    {"DDA - Elo Visuals", "OverrideEnableEloVisualNoLossPopup", false, quiet, refresh},
    {"DDA - Elo Visuals", "EnableEloVisualNoLossPopup", false, quiet, refresh},
    {"Difficulty Relief", "EnableDifficultyRelief", false, quiet},
    {"Difficulty Relief", "DifficultyReliefThreshold", 3, quiet},
};

const testers::PrefOption showsPanel{"DDA - Elo Visuals", "ShowEloDebugPanel", true, quiet};

std::string DescribeRating() {
    // Instance() is only asked for if Available() allows it, and even then there may be no current
    // bracket. The division's name is left out of the text if this is null.
    const auto division =
        EloBracketController::Available() ? EloBracketController::Instance()->CurrentBracket() : nullptr;
    return fmt::format("Elo: {:.0f}{}\nLast opponent: {:.0f}\nWins: {:.0f}%\n{}", Rating::PlayerElo(),
                       division != nullptr ? " " + division->name : "", Rating::lastPlayedGameElo.Get(),
                       Rating::GetPlayerWinRate() * 100,
                       OnboardingPhaseManager::OnboardingDone ? engine::NameOf(Rating::LastDealCategory.Get())
                                                              : OnboardingPhaseManager::OnboardingEvent());
}

// Reads the pref by the name in showsPanel. The default of true has to match the one given there,
// or the panel and its option would disagree until a tester changes the value.
const testers::Overlay ratingOverlay{
    "Elo", [] { return Rating::EnableELOVisuals() && NbPrefs::GetBool(showsPanel.name, true); }, &DescribeRating};

} // namespace
} // namespace RatingOptions
