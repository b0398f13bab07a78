/*
 * Keeps the player's rating in prefs and uses it to pick a deck with a suitable predicted win
 * rate. A pick first gets a window of win rates, from onboarding or from the main rotation, and
 * turns it into a range of ratings. It gathers the decks of the pool in that range and draws one
 * at random, preferring decks that weren't picked recently. The rating of the pick is stored in
 * `lastPlayedGameElo`, which the next rating update reads, so a result has to be reported before
 * another game is picked. Game data comes from an asset bundle, or from resources if that fails.
 */
#include "game/opponents/rating/BaseDynamicDifficultyController.h"

#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/scene/Scene.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/opponents/rating/ELOUtils.h"
#include "game/opponents/rating/EloRankings.h"
#include "game/opponents/rating/OnboardingPhaseManager.h"

namespace DynamicDifficulty {
namespace {

using Controller = BaseDynamicDifficultyController;

constexpr const char* resultsKey = "Last20GamesOneCard";
constexpr Pref<std::string> SavedShuffled20Games{"SavedShuffled20Games"};

std::vector<int> Last20Games() { return NbPrefs::GetIntArr(resultsKey, Controller::remembered, -1); }

std::vector<std::string> RecentDecks() {
    try {
        return engine::FromJson<std::vector<std::string>>(SavedShuffled20Games.Get());
    } catch (const std::exception&) {
        return {}; // there are none yet, or they can't be read
    }
}

// Appends the newest entry and drops the oldest ones from the front. A full list of 20 grows to
// 21, then loses its first entry.
template <class T> std::vector<T> Remember(std::vector<T> list, T latest) {
    list.push_back(std::move(latest));
    if (list.size() > Controller::remembered) list.erase(list.begin(), list.end() - Controller::remembered);
    return list;
}

/// Returns the games within the range, which is widened until there are enough. Each deck counts once.
std::vector<const EloGame*> Candidates(std::span<const EloGame> pool, double low, double high) {
    const auto& settings = EloConfig::Config().matchmaking;
    std::vector<const EloGame*> found;
    // Kept across passes, because each pass scans the whole pool again and would otherwise add the
    // same decks twice.
    std::set<std::string_view> decks;
    while (true) {
        double nearest = std::numeric_limits<double>::infinity(); // distance to the nearest game outside the range
        for (const EloGame& game : pool) {
            const double away = std::max(low - game.Elo, game.Elo - high);
            // A NaN rating fails both comparisons, so such a game is neither found nor used to
            // widen the range.
            if (away > 0) nearest = std::min(nearest, away);
            else if (away <= 0 && decks.insert(game.Deck).second) found.push_back(&game);
        }
        // An infinite `nearest` means that no game is left outside the range, so widening can't
        // add more. A step of zero or less turns widening off, which also protects the division
        // below.
        if (std::ssize(found) > settings.minPoolSize || !std::isfinite(nearest) || settings.expandRangeStep <= 0)
            return found;
        // Jumps straight to the nearest game in whole steps instead of trying each step. With a
        // step of 50 and the nearest game 120 away, both ends move by ceil(2.4) * 50 = 150.
        const double growth = std::ceil(nearest / settings.expandRangeStep) * settings.expandRangeStep;
        low -= growth;
        high += growth;
    }
}

} // namespace

// ---------------------------------------------------------------- the rating

float Controller::PlayerElo() {
    return NbPrefs::GetFloat("PlayerElo", EloConfig::Config().eloSettings.defaultPlayerElo);
}

void Controller::SetPlayerElo(float elo) {
    // Stored before the event, so that subscribers who call `PlayerElo` already see the new
    // rating.
    NbPrefs::SetFloat("PlayerElo", elo);
    OnPlayerEloUpdate(elo);
}

float Controller::GetModifiedElo(bool won, float scale) {
    return ELOUtils::NewElo(PlayerElo(), lastPlayedGameElo, static_cast<float>(EloConfig::Config().eloSettings.kFactor),
                            won, scale);
}

void Controller::UpdatePlayerElo(bool won, float scale) {
    const bool isRated = lastPlayedGameElo > 0;
    if (!isRated) return engine::Log::Info("[DDA] last played game doesn't have elo data, skip updating user's elo");
    const float elo = GetModifiedElo(won, scale);
    engine::Log::Info("[DDA] current elo: {} player updated ELO {}", PlayerElo(), elo);
    SetPlayerElo(elo);
}

void Controller::UpdateGameResult(bool won) {
    NbPrefs::SetIntArr(resultsKey, Remember(Last20Games(), won ? 1 : 0));
    EloGamesWins = EloGamesWins + won;
    EloGamesPlayed = EloGamesPlayed + 1;
}

float Controller::GetPlayerWinRate() { return ELOUtils::CheckWinRate(Last20Games()); }

// ---------------------------------------------------------------- the next game

const EloGame* Controller::GetEloGame(std::span<const EloGame> deckPool) {
    // Onboarding advances here, based on the result of the last game. The other function takes the
    // phase as given, so it can be called without moving onboarding on.
    return GetEloGameWithoutProgress(
        deckPool, OnboardingPhaseManager::ProgressOnboardingPhase(LastGameWon, IsLastGameDailyChallenge));
}

const EloGame* Controller::GetEloGameWithoutProgress(std::span<const EloGame> deckPool,
                                                     const std::optional<OnBoardingGameMode>& currentOnboardingPhase) {
    // This copies just the window part of the phase; its limits on games and wins aren't needed
    // for the pick.
    std::optional<WinRateWindow> window = currentOnboardingPhase;
    if (window && !OnboardingPhaseManager::OnboardingDone) {
        engine::Log::Info("[DDA] current onboarding phase: {}__{}", OnboardingPhaseManager::OnboardingEvent(),
                          LastGameWon ? "W" : "L");
        engine::Log::Info("[DDA] onboarding games played: {}", tutorialGamePlayed.Get());
        tutorialGamePlayed = tutorialGamePlayed + 1;
    } else window = OnboardingPhaseManager::GetNextMainGameDeck(LastDealCategory, LastGameWon, GetPlayerWinRate());
    if (!window) return nullptr;
    // The category and the result are stored even if no deck is found below. The new game counts
    // as lost until a win is stored, so one that is abandoned isn't taken for a win.
    LastDealCategory = window->category;
    LastGameWon = false;

    // The highest win rate gives the lowest rating, because easier decks are rated lower. For a
    // player at 1500, a `scaleDivisor` of 400 and win rates from 0.45 to 0.54, the range is about
    // 1472 to 1535.
    std::vector<const EloGame*> candidates =
        Candidates(deckPool, ELOUtils::GetTargetedElo(PlayerElo(), window->predictedWinRateMax),
                   ELOUtils::GetTargetedElo(PlayerElo(), window->predictedWinRateMin));
    if (candidates.empty()) return nullptr;

    // Choose a deck that wasn't picked recently, if there is one.
    const std::vector<std::string> recent = RecentDecks();
    const auto isRecent = [&](const EloGame* game) { return std::ranges::count(recent, game->Deck) > 0; };
    // If every candidate is recent, they all stay, as removing them would leave nothing to draw
    // from.
    if (!std::ranges::all_of(candidates, isRecent)) std::erase_if(candidates, isRecent);
    // The ticks are converted to milliseconds, and the seed is the part within the current second,
    // from 0 to 999.
    engine::Random chance(NbGameManager::GetUtcNowTicks() / (engine::Clock::ticksPerSecond / 1000) % 1000);
    const EloGame* pick = candidates[chance.Range(0, static_cast<int>(candidates.size()))];

    SavedShuffled20Games = engine::ToJson(Remember(recent, pick->Deck));
    lastPlayedGameElo = pick->Elo;
    // The result points into the caller's pool, so it is valid only as long as the games in that
    // pool are.
    return pick;
}

// ---------------------------------------------------------------- what the player sees

bool Controller::EnableDDA() { return NbGameManager::GetExperimentValue("EnableDDA") == 1; }
bool Controller::ShowEloBar() { return NbGameManager::GetExperimentValue("ShowEloBar") == 1; }
bool Controller::EnableEloVisualsNoEloLossPopup() {
    return NbGameManager::GetExperimentValue("EnableEloVisualsNoEloLossPopup") == 1;
}

bool Controller::EnableELOVisuals() {
    if (cachedEloVisuals) return *cachedEloVisuals;
    // This answer isn't cached, so that a call made too early doesn't hide the rating for good.
    if (!AssetManager::AssetBundlesReady()) return false;
    const std::size_t divisions = EloRankings::Instance().EloDivisions.size();
    engine::Log::Info("[DDA] EnableELOVisuals checks - EnableDDA: {}, ShowEloBar: {}, EnableEloVisualsNoPopup: {}, "
                      "DivisionsCount: {}",
                      EnableDDA(), ShowEloBar(), EnableEloVisualsNoEloLossPopup(), divisions);
    cachedEloVisuals = divisions > 0 && EnableDDA() && (ShowEloBar() || EnableEloVisualsNoEloLossPopup());
    engine::Log::Info("[DDA] EnableELOVisuals final result: {}", *cachedEloVisuals);
    return *cachedEloVisuals;
}

// ---------------------------------------------------------------- loading

void Controller::OnCreate() {
    engine::SceneManager::Keep(*object);
    // Subscribing comes before the check. If the bundles are ready by now, their event may already
    // have passed, so the handler is called directly below.
    AssetManager::onAssetBundlesLoaded.Subscribe(this, &Controller::OnBundleLoaded);
    if (!AssetManager::AssetBundlesReady()) return;
    engine::Log::Info("[DDA] Bundles already loaded - calling OnBundleLoaded directly");
    OnBundleLoaded();
}

void Controller::OnBundleLoaded() {
    // A failed attempt leaves the flag unset, so a later event tries the bundle again.
    if (eloLoadedFromBundle) return engine::Log::Info("[DDA] OnBundleLoaded: bundle data already loaded, skipping");
    OnboardingPhaseManager::LoadConfig();
    engine::Log::Info("[DDA] loading config");
    auto bundle = AssetManager::GetAssetBundle("data");
    if (!bundle) bundle = AssetManager::GetAssetBundle("data_p1");
    // The conditions are tested in this order, and the last one does the actual loading. It is
    // reached only if the bundles are ready and one was found, so the dereference never sees null.
    const char* hindrance = !AssetManager::AssetBundlesReady() ? "AssetBundles not ready"
                            : !bundle                          ? "Data bundle is null"
                            : !LoadDataFromRemote(*bundle)     ? "Remote load failed"
                                                               : nullptr;
    eloLoadedFromBundle = hindrance == nullptr;
    if (eloLoadedFromBundle)
        return engine::Log::Info("[DDA] OnBundleLoaded: Remote load succeeded, bundle data locked in");
    engine::Log::Info("[DDA] OnBundleLoaded: {}, using Resources", hindrance);
    LoadDataFromResources();
}

} // namespace DynamicDifficulty
