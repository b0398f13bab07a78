/*
 * Chooses and starts whatever plays the opposing side, and switches it during a match.
 * `ChooseDriver` may first change the bot's driver and drop its recording; `Init` then seats
 * either the replay or that driver. While a replay runs, the driver's name stays in reserve for
 * `RemoveCassetteFromPlayer`, which can seat it later. When the match ends, `CountResult` updates
 * the statistics of the recording that was used.
 */
#include "game/opponents/AiManager.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/flow/MatchIntro.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/NbGameManager.h"
#include "game/opponents/heuristic/TowerHelpers.h"
#include "game/opponents/library/CassetteFirebase.h"
#include "game/opponents/library/RatedTapes.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/persistence/record/UserData.h"

using namespace TDCore;

static const engine::Registered<AiManager> registeredAiManager;

// A reference rather than a copy, so the functions below see changes that `ChooseDriver` or a new
// match makes to this side.
static const MatchSide& opponent = GameController::match.opponent;

// In these matches the driver is left as it is, a running replay isn't stopped, and the result
// isn't counted.
static bool IsScripted() { return GameController::IsTutorialGame() || TutorialHooks::recordingFromQueue; }

// ---------------------------------------------------------------- before the match

bool AiManager::NewAITakesOverRecording() {
    return NbGameManager::GetExperimentValue("AITakeOverRecording") == 1 ||
           UserData::Instance()->HeuristicAITakesOverRecording;
}

// The switches differ in strength. `ForceUsingHeuristicAIOnAllTowers` skips every other check,
// while `ForceUsingHeuristicAI` skips the takeover setting and the trophy window but still needs a
// deck that the heuristic bot is ready for.
bool AiManager::UseHeuristicAi(const MatchSide& bot) {
    const UserData& player = *UserData::Instance();
    if (player.ForceUsingHeuristicAIOnAllTowers) return true;
    const int trophies = player.TotalTrophies();
    // The lower limit is included and the upper one isn't: with limits of 200 and 500, a player
    // with 200 trophies is in the window and one with 500 is not.
    const bool isInWindow =
        NbGameManager::settings.newAiMinTrophy <= trophies && trophies < NbGameManager::settings.newAiMaxTrophy;
    if (!player.ForceUsingHeuristicAI && !(NewAITakesOverRecording() && isInWindow)) return false;

    std::vector<const UnitTower*> deck;
    for (const MatchCard& card : bot.deck)
        if (const UnitTower* tower = Tower_DB::GetByPlayerInfoStaticID(card.id)) deck.push_back(tower);
    return HeuristicReadyTowers::DeckIsReady(deck);
}

void AiManager::ChooseDriver(MatchSide& bot) {
    if (IsScripted() || bot.driver.empty()) return;
    const bool fromTheStart = UseHeuristicAi(bot);
    // Without its recording, the bot is seated directly by `Init`. If the recording stays, the
    // driver set below only becomes active when the replay is stopped and a bot may take over.
    if (fromTheStart) bot.recording.reset();
    if (!fromTheStart && !(bot.recording && NewAITakesOverRecording())) return;
    bot.driver = "HeuristicAIManager";
    bot.damageFactor = heuristicDamageFactor;
}

// ---------------------------------------------------------------- in the match

void AiManager::OnCreate() {
    SceneSingleton::OnCreate();
    onGameOverE.Subscribe(this, [this](MatchResult result) { CountResult(result); });
}

/// Adds the bot of the co-op tutorial to the match when the intro is over.
static engine::Routine SeatAfterIntro() {
    while (MatchIntro::GetPhase() != MatchIntro::Phase::Go) co_await engine::NextStep();
    SideDriver::Seat(opponent.driver, false, *AiManager::Instance()->object);
}

void AiManager::Init() {
    if (!Available()) return;
    AiManager& self = *Instance();
    self.shutdownReason = opponent.shutdownReason;
    if (GameController::IsMultiplayerGame()) KeepFirst(self.shutdownReason, ShutdownCode::IsMultiplayer);
    else if (opponent.driver.empty()) KeepFirst(self.shutdownReason, ShutdownCode::IsRecordMode);
    else if (!opponent.recording) {
        KeepFirst(self.shutdownReason, ShutdownCode::NotReadyByAiInit);
        if (GameController::match.type == MatchType::CoopTutorial) self.StartRoutine(SeatAfterIntro());
        else SideDriver::Seat(opponent.driver, false, *self.object);
    } else if (self.VerifyCassetteHasRightTowers()) {
        // Seats the replay instead of `opponent.driver`. If the check above fails, neither is
        // seated here.
        SideDriver::Seat("CassettePlayer", false, *self.object);
        // Stays set after a bot takes over, so `CountResult` still credits the recording. It also
        // guarantees there that a recording existed at the start.
        self.wasPlayingFromCassette = true;
    }
    engine::Log::Info("AiManager finished init. Using cassette? {} - AI mode: {}", self.wasPlayingFromCassette,
                      opponent.driver);
}

bool AiManager::VerifyCassetteHasRightTowers() {
    const CassetteMetadata& recorded = opponent.recording->metadata;
    const auto isHeld = [](int card) { return opponent.FindCard(card) != nullptr; };
    // The deck may hold more than the recording uses: recorded cards 1 and 2 pass with a deck of
    // 1, 2 and 3, but recorded cards 1 and 4 don't. Tutorials skip the comparison.
    if (GameController::IsTutorialGame() || std::ranges::all_of(recorded.CardIds, isHeld)) return true;
    std::set<std::string> held;
    for (const UnitTower* tower : TowerManager::GetDeck(false)) held.insert(tower->unitName);
    engine::Log::Error("The cassette is trying to build with cards that GOAP won't know it has! (Shutting down) - "
                       "Cassette has {}, GOAP has {}",
                       fmt::join(std::set(recorded.CardNames.begin(), recorded.CardNames.end()), ","),
                       fmt::join(held, ","));
    shutdownReason = ShutdownCode::CassetteHasDifferentCardsThanAIManager;
    return false;
}

void AiManager::RemoveCassetteFromPlayer(bool mayStartGoapAI, ShutdownCode code) {
    if (!CassettePlayer::UseAndReady()) return;
    const int number = static_cast<int>(code);
    engine::Log::Info("Removing cassette from player! {}", number);
    if (IsScripted())
        return engine::Log::Warning("Was going to turn off cassette, but didn't because it's a tutorial! {}", number);
    AiManager& self = *Instance();
    KeepFirst(self.shutdownReason, code);
    CassettePlayer::Stop();

    // Built after the replay is stopped, because `DamageSuppressor` returns 1 while a cassette is
    // in use and the log should show the bot's factor.
    const std::string suffix = fmt::format(" (Shutdown reason: {}) - StatSuppressor: {}", number, DamageSuppressor());
    if (!mayStartGoapAI)
        return engine::Log::Warning("Turning off cassette and not starting regular AI so I can lose!{}", suffix);
    // For a recording that reached wave 20, the limit is 0.8 * 20 = 16. At wave index 16 the bot
    // still takes over; at 17 the side is left without a driver, except in co-op.
    const int wave = SpawnManager::GetCurrentWaveIndex();
    if (!GameControl::IsCoopMode() &&
        takesOverUpTo * static_cast<float>(opponent.recording->metadata.wave_reached) < static_cast<float>(wave))
        return engine::Log::Warning("Turning off cassette and not starting regular AI because I want to turn off after "
                                    "completing > 80% of the recording!{}",
                                    suffix);

    engine::Log::Warning("Turning off recorded AI and starting GOAP AI with {} resources!{}",
                         RscManager::GetRscAmount(false), suffix);
    // Both values are noted before the bot is seated, so they don't include anything it builds.
    self.towersAtGoapInit = TowerManager::GetSide(false).spawnCounter;
    self.waveAtGoapInit = wave;
    SideDriver::Seat(opponent.driver, false, *self.object);
}

float AiManager::DamageSuppressor() {
    if (CassettePlayer::UseAndReady() || GameController::IsMultiplayerGame()) return 1;
    // The setting is only an upper limit: with a maximum of 1.2, a factor of 1.5 becomes 1.2, but
    // 0.7 stays 0.7.
    return std::min(opponent.damageFactor, NbGameManager::settings.maxDamageSuppressor);
}

float AiManager::DamageFactorOf(bool isPlayer) {
    return isPlayer ? GameController::match.player.damageFactor : DamageSuppressor();
}

void AiManager::CountResult(MatchResult result) const {
    if (!wasPlayingFromCassette || !GameController::CountsForPlayer() || IsScripted()) return;
    CassetteFirebase& storage = *CassetteFirebase::Instance();
    storage.UpdateLastPlayed(opponent.recording->metadata);
    const bool won = result == MatchResult::Win;
    // Outside PvP, or if the result is neither a win nor a loss, only the time of last use is
    // updated.
    if (!GameControl::IsPVPMode() || (!won && result != MatchResult::Lose)) return;
    storage.AddWinLose(won, opponent.recording->metadata);
    if (RatedTapes::areOn) RatedTapes::CountResult(won);
}
