#include "game/battle/match/stakes/MatchEntry.h"

#include "engine/core/Fields.h"
#include "engine/drawing/Audience.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MatchReports.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/match/stakes/UnsettledDuel.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/economy/Price.h"
#include "game/persistence/record/UserData.h"

void MatchStake::Describe(engine::Fields& f) {
    f("previousTrophies", previousTrophies)("pregameWinStreak", pregameWinStreak);
    f("gameStartTrophyDeduct", gameStartTrophyDeduct)("coins", coins)("coopEntry", coopEntry);
}

void MatchEntry::StartGame() {
    if (stake) return; // a match was entered already, and its scene is loading
    NbGameManager::StopConnectionPings();
    MatchSetup::Complete();
    Report::MatchStarted();
    if (!GameController::IsMultiplayerGame()) Enter();
}

/// Takes the entry fee, and returns how many coins it was.
static int PayEntry(const MatchDescription& match) {
    if (GameController::IsCoopGame()) CoopEntries::IncreaseCoopCount(-1);
    else if (!GameController::IsTutorialGame() && !GameController::IsSpecialEventGame())
        return PayUpToBalance(Price::Coins(match.arena.betAmount));
    return 0;
}

void MatchEntry::Enter() {
    if (stake) return;
    const MatchDescription& match = GameController::match;
    engine::Log::Info("Is Player Host? {}", match.isHost);
    const bool takesCoopEntry = GameController::IsCoopGame() && CoopEntries::Count() > 0;
    const int coins = PayEntry(match);
    stake = GameStartDeductTrophies();
    stake->coins = coins;
    stake->coopEntry = takesCoopEntry;
    UnsettledDuel::Begin(*stake);
    GameController::countsForPlayer = true;
    Report::MatchPaid(match.arena.betAmount, stake->gameStartTrophyDeduct);
    if (GameController::IsSpecialEventGame()) UserData::Instance()->OnSpecialEventGameStart(match.eventId);
    onEntered();
    OverrideFader::FadeTo(engine::Audience::IsThere() ? GameController::matchScene : GameController::unseenMatchScene);
}

void MatchEntry::Abort() {
    NbGameManager::StartConnectionPings();
    engine::SceneManager::LoadInBackground("StandardMenu");
}

MatchStake MatchEntry::GameStartDeductTrophies() {
    UserData& player = *UserData::Instance();
    MatchStake taken{player.TotalTrophies(), player.WinStreak()};
    if (!GameController::IsPVPGame() || GameController::IsInCustomMatch()) return taken;
    player.SetWinStreak(0);
    player.IncrementTrophyCount(Settlement::TrophiesAtStake().lose, GameController::match.arena.id);
    // The player may have had fewer trophies than a loss costs.
    taken.gameStartTrophyDeduct = player.TotalTrophies() - taken.previousTrophies;
    return taken;
}

std::optional<MatchStake> MatchEntry::TakeStake() {
    if (stake && !engine::Loop::IsQuitting()) NbGameManager::StartConnectionPings();
    return std::exchange(stake, std::nullopt);
}
