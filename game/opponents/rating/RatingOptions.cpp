#include "game/opponents/rating/BaseDynamicDifficultyController.h"
#include "game/persistence/prefs/PrefOption.h"

namespace RatingOptions {
namespace {

using Rating = DynamicDifficulty::BaseDynamicDifficultyController;

bool overrideK = false, overrideDeckMatchEloWinRate = false;
constexpr testers::Details quiet{.announced = ""};
constexpr auto refresh = &Rating::RefreshEloVisualsCache;

const testers::Option options[] = {
    {"DDA", "PlayerElo", &Rating::PlayerElo, &Rating::SetPlayerElo, {.step = 50, .announced = ""}},
    {"DDA", "OverrideK", &overrideK, quiet},
    {"DDA", "OverrideDeckMatchEloWinRate", &overrideDeckMatchEloWinRate, quiet},
};

// Only kept: the rules take their switches from the published settings and the experiments.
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
    {"DDA - Elo Visuals", "ShowEloDebugPanel", true, quiet},
    {"Difficulty Relief", "EnableDifficultyRelief", false, quiet},
    {"Difficulty Relief", "DifficultyReliefThreshold", 3, quiet},
};

} // namespace
} // namespace RatingOptions
