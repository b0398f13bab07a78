/*
 * Chooses the difficulty of the next game from the last result and the loaded configuration. For a
 * new player, ProgressOnboardingPhase() walks through the onboarding list with counters kept in
 * prefs, until EndOnboarding() sets OnboardingDone and nothing is returned. For later games,
 * GetNextMainGameDeck() draws a category by chance, unless the win rate forces one or a rule
 * refuses the draw. Both reach the configuration through Loaded(), which loads it on demand.
 */
#include "game/opponents/rating/OnboardingPhaseManager.h"

#include "game/core/utilities/NbRandom.h"

namespace DynamicDifficulty::OnboardingPhaseManager {
namespace {

namespace Log = engine::Log;
using engine::NameOf;

const EloConfigData& Loaded() {
    if (!EloConfig::IsLoaded()) LoadConfig();
    return EloConfig::Config();
}

const OnBoardingGameMode* CurrentPhase() {
    const int place = CurrentOnboardingPhase;
    return place >= 0 && place < std::ssize(Loaded().onboarding) ? &Loaded().onboarding[place] : nullptr;
}

std::nullopt_t EndOnboarding(std::string_view why) {
    Log::Info("[DDA] Phase: MAIN ({})", why);
    OnboardingDone = true;
    return std::nullopt;
}

/// Returns the most likely of the fallback categories, or the first category if there are none.
const MainGameMode& Fallback() {
    // Categories that aren't fallbacks count as -1, so they lose to a fallback with a chance of 0
    // or more. If all are -1, max_element keeps the first. The list must not be empty, because the
    // result is dereferenced; GetNextMainGameDeck() checks this first.
    return *std::ranges::max_element(
        Loaded().main, {}, [](const MainGameMode& bucket) { return bucket.fallback ? bucket.chancePercentage : -1; });
}

const MainGameMode& BucketOf(GamePhase category) {
    const auto found = std::ranges::find(Loaded().main, category, &MainGameMode::category);
    return found != Loaded().main.end() ? *found : Fallback();
}

struct Pick {
    const MainGameMode* bucket;
    std::string reason; ///< For the log.
};

Pick Rolled(float roll) {
    float sum = 0;
    // With chances of 50, 30 and 20, a roll of 65 passes the first sum, 50, and stops at the
    // second, 80. A roll above the last sum takes the fallback.
    for (const MainGameMode& bucket : Loaded().main)
        if (roll <= (sum += bucket.chancePercentage)) return {&bucket, fmt::format("roll {:.1f} <= {:.1f}", roll, sum)};
    return {&Fallback(), "fallback (no match)"};
}

Pick Refused(const Pick& pick, std::string_view when) {
    return {&Fallback(), fmt::format("fallback ({} not allowed {})", NameOf(pick.bucket->category), when)};
}

std::string Target(const WinRateWindow& window) {
    return fmt::format("WinRate target: {:.0f}-{:.0f}%", window.predictedWinRateMin * 100,
                       window.predictedWinRateMax * 100);
}

} // namespace

void LoadConfig() { EloConfig::LoadFromJson(EloConfig::DDAGameConfig); }

std::string OnboardingEvent() {
    const int phase = CurrentOnboardingPhase;
    const std::string name(NameOf(GamePhase{phase}));
    return fmt::format("{}_{}", name.empty() ? std::to_string(phase) : name, GamesPlayedInCurrentPhase.Get());
}

std::optional<OnBoardingGameMode> ProgressOnboardingPhase(bool lastGameWon, bool isLastGameDailyChallenge) {
    if (Loaded().onboarding.empty()) return EndOnboarding("no onboarding config");
    const OnBoardingGameMode* phase = CurrentPhase();
    if (isLastGameDailyChallenge && !OnboardingDone) {
        if (phase == nullptr) return std::nullopt;
        Log::Info("[DDA] Phase: ONBOARDING {} (DC game, not counting toward progress)", NameOf(phase->category));
        return *phase;
    }

    OnboardingGamesPlayedTotal = OnboardingGamesPlayedTotal + 1;
    OnboardingGamesWinTotal = OnboardingGamesWinTotal + lastGameWon;
    GamesWinInCurrentPhase = GamesWinInCurrentPhase + lastGameWon;
    if (phase == nullptr) return EndOnboarding("onboarding complete - index out of range");
    if (!phase->allowConsecutive && CurrentOnboardingPhase == static_cast<int>(phase->category))
        return EndOnboarding(fmt::format("onboarding {} not allowed consecutively", NameOf(phase->category)));

    // A game is counted when its phase is returned. With maxGames = 3, and too few wins to end the
    // phase sooner, three calls return it with counts 1, 2 and 3, and the fourth moves on. The
    // last win was added before this test, so it still counts for the old phase.
    if (GamesPlayedInCurrentPhase >= phase->maxGames || GamesWinInCurrentPhase >= phase->maxWins) {
        Log::Info("[DDA] Advancing from {}: played {}/{}, won {}/{}", NameOf(phase->category),
                  GamesPlayedInCurrentPhase.Get(), phase->maxGames, GamesWinInCurrentPhase.Get(), phase->maxWins);
        CurrentOnboardingPhase = CurrentOnboardingPhase + 1;
        GamesPlayedInCurrentPhase = 0;
        GamesWinInCurrentPhase = 0;
        phase = CurrentPhase();
        if (phase == nullptr) return EndOnboarding("onboarding complete - all phases done");
    }
    // CurrentPhase() uses this number as an index on the next call, so the onboarding list has to
    // follow the order of GamePhase for the same phase to be found again.
    CurrentOnboardingPhase = static_cast<int>(phase->category);
    GamesPlayedInCurrentPhase = GamesPlayedInCurrentPhase + !isLastGameDailyChallenge;
    if (!phase->allowAfterLoss && !lastGameWon)
        return EndOnboarding(fmt::format("onboarding {} not allowed after loss", NameOf(phase->category)));

    Log::Info("[DDA] Phase: ONBOARDING {} | Game {}/{}, Wins {}/{} | {}", NameOf(phase->category),
              GamesPlayedInCurrentPhase.Get(), phase->maxGames, GamesWinInCurrentPhase.Get(), phase->maxWins,
              Target(*phase));
    return *phase;
}

std::optional<MainGameMode> GetNextMainGameDeck(GamePhase lastGamePhase, bool lastGameWon, float winRate) {
    if (Loaded().main.empty()) {
        Log::Error("[DDA] No main game config available!");
        return std::nullopt;
    }
    const auto roll = static_cast<float>(NbRandom::NextDouble() * 101);
    const auto& limits = Loaded().matchmaking;
    // This case returns at once, so the rules below aren't applied to it. After a VERYHARD game
    // the normal draw follows instead.
    if (lastGameWon && winRate >= limits.forceVeryHardWinRate && lastGamePhase != GamePhase::VERYHARD) {
        Log::Info("[DDA] Phase: MAIN VERYHARD | forced (winRate {:.0f}% >= {:.0f}% and won)", winRate * 100,
                  limits.forceVeryHardWinRate * 100);
        return BucketOf(GamePhase::VERYHARD);
    }

    Pick pick = Rolled(roll);
    if (!lastGameWon && winRate <= limits.forceVeryEasyWinRate)
        pick = {&BucketOf(GamePhase::VERYEASY), fmt::format("forced (winRate {:.0f}% <= {:.0f}% and lost)",
                                                            winRate * 100, limits.forceVeryEasyWinRate * 100)};
    // The forced easy category has to pass these rules too. The second rule tests what the first
    // one left, and a fallback chosen by the second isn't tested again.
    if (!pick.bucket->allowConsecutive && pick.bucket->category == lastGamePhase) pick = Refused(pick, "consecutively");
    if (!pick.bucket->allowAfterLoss && !lastGameWon) pick = Refused(pick, "after loss");
    Log::Info("[DDA] Phase: MAIN {} | {} | {}", NameOf(pick.bucket->category), pick.reason, Target(*pick.bucket));
    return *pick.bucket;
}

} // namespace DynamicDifficulty::OnboardingPhaseManager
