/*
 * Runs a match from setup to settlement. Init prepares the managers, StartGame moves the state to
 * Playing, and OnStep then counts time, regenerates lives and watches for a stalled match. The
 * master announces lost lives by remote call, and OnLostLife applies them on each device that
 * receives the call; a side that reaches zero leads to EndGame. The state Over is the guard they
 * share: once it is set, no more lives are lost and the match can't end a second time.
 */
#include "game/battle/match/GameControl.h"

#include "engine/input/Input.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MatchReports.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/flow/SideDriver.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/waves/LivesAtStake.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/scenes/TimescaleManager.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/AiManager.h"

namespace TDCore {

static const engine::Registered<GameControl> registeredGameControl;

struct GameControl::Calls {
    // Anyone may send this, because a surrendering guest gives up its own lives; OnLostLife checks
    // whether the sender may act for the side.
    inline static const RemoteCall<&GameControl::OnLostLife> lostLife{NetworkGameEvent::LostLife, From::Anyone};
    inline static const RemoteCall<&GameControl::OnSurrendered> surrendered{NetworkGameEvent::SurrenderedGame,
                                                                            From::Anyone};
    inline static const RemoteCall<&GameControl::OnEndGameStats> endGameStats{NetworkGameEvent::EndGameStats,
                                                                              From::Master};
};

// ---------------------------------------------------------------- the beginning

void GameControl::OnCreate() {
    SceneSingleton::OnCreate();
    engine::Input::SetMultiTouch(false); // otherwise a second finger could buy a tower while the first drags one
    if (GameController::IsCoopGame()) gameMode = GameMode::Coop;
    // With one life each, the first loss ends a co-op match, unless lives were gained before.
    if (gameMode == GameMode::Coop) life = aiLife = 1;
    onNewWaveE.Subscribe(this, &GameControl::OnNewWave);
}

void GameControl::Init() {
    // A second call would set up everything twice. The match can also be over before it was ready,
    // for example if the other player never joined.
    if (isReady || gameState == GameState::Over) return;
    isReady = true;
    ObjectPoolManager::Init();
    TowerManager::Init();
    if (const std::string& driver = GameController::match.player.driver; !driver.empty())
        SideDriver::Seat(driver, true, *object);
    AiManager::Init();
    for (const bool isPlayer : {true, false}) InstantiatePerks(isPlayer);
    if (SpawnManager::Available()) SpawnManager::Instance()->Init(GameController::IsTutorialGame());
    onMatchReadyE();
    if (GameController::IsTutorialGame()) onTutorialActionE(TutorialStep::InitManagers);
}

void GameControl::InstantiatePerks(bool isPlayer) {
    for (const MatchCard& card : GameController::match.Side(isPlayer).deck) {
        const LevelPerk* chosen = LevelPerk_DB::GetSelectedPerk(card.id, isPlayer);
        if (chosen == nullptr) continue;
        // The copy stays inactive until its side is set, so that it doesn't start working for the
        // wrong one.
        engine::SceneObject* copy = engine::InstantiateInactive(*chosen->object, object);
        copy->GetComponent<LevelPerk>()->IsPlayer = isPlayer;
        copy->SetActive(true);
    }
}

void GameControl::StartGame() {
    // Only a match in Init can start, so a late call neither resumes a paused match nor revives a
    // finished one.
    if (Is(GameState::Init)) Instance()->gameState = GameState::Playing;
}

// ---------------------------------------------------------------- during the match

void GameControl::OnStep() {
    if (gameState == GameState::Over) return;
    totalGameTime += engine::Time::Delta();
    timeSinceWaveStart += engine::Time::Delta();
    if (gameState != GameState::Init) playTime += engine::Time::Delta();
    RegenerateLife();
    if (GameController::IsMultiplayerGame()) DetectStandstill();
}

// Measures how long the creeps' total hit points have stayed the same, and gives up on the match
// when that takes too long. It also keeps `timeSinceAway`, which IsLifeLossPlausible reads.
void GameControl::DetectStandstill() {
    const bool hasBegun = gameState != GameState::Init;
    // Don't count the time without a connection: the player may still return to a match that hasn't begun, and mustn't
    // be able to undo a defeat by disconnecting.
    if (isReady && inGameNetworkState != InGameNetworkState::ConnectedAndReady) {
        // Restarts the grace period in which life losses are believed without creeps near the
        // exit.
        timeSinceAway = 0;
        // After reconnecting, this device waits for the master to send the match. Count that time, because the master
        // may never answer.
        if (!hasBegun || inGameNetworkState != InGameNetworkState::ConnectedAndSyncing) return;
    }
    timeSinceAway += engine::Time::Delta();
    standstill += engine::Time::Delta();
    float health = 0;
    for (const Unit* creep : ActiveUnits::GetActiveUnitList()) health += creep->hp;
    // Any change of the sum counts as progress, including a creep that appears or dies.
    if (std::exchange(creepsHealth, health) != health) standstill = 0;
    // Before the first wave the limit is 30 seconds, whoever runs the match. Afterwards it is 180
    // seconds, and only a guest on a stranger's device gives up.
    if (standstill > (hasBegun ? longestStandstill : maxLoadTime) && (!hasBegun || IsRunByStranger()))
        EndGameDueToDisconnect();
}

// Runs on pausing and on resuming, so the grace period begins when the player is back.
void GameControl::OnAppPause(bool) { timeSinceAway = 0; }

void GameControl::OnNewWave(int waveNumber) {
    // Wave numbers start at 1 and indices at 0, so wave 5 is index 4. Announcing the same wave
    // again mustn't restart its timer.
    if (waveNumber - 1 == waveIdx) return;
    waveIdx = waveNumber - 1;
    timeSinceWaveStart = 0;
}

void GameControl::InvalidAction(const std::string& message) {
    onPopupMessageE(message, false);
    AudioBridge::OnInvalidAction();
}

void GameControl::AddTotalDamage(bool isPlayer, float damage) {
    if (Available()) Instance()->statistics.Of(isPlayer).totalDamage += damage;
}

void GameControl::AddUnitTowerDamage(const Unit& source, float damage, bool isPlayer) {
    // The cast below is only valid for towers.
    if (!source.IsTower() || !Available()) return;
    const auto& tower = static_cast<const UnitTower&>(source);
    // The first form that applies decides the offset: card 12 is counted as 1012 if `isAltVersion`
    // is set, whatever the other flags say.
    const int variant = !Instance()->RecordAltVersionsInTests ? 0
                        : tower.isAltVersion                  ? AltKeyOffset
                        : tower.isSuperSaiyan                 ? SuperSaiyanOffset
                        : tower.isSuperSaiyan2                ? SuperSaiyan2Offset
                                                              : 0;
    AddUnitTowerDamage(tower.PlayerInfoStaticId + variant, damage, isPlayer);
}

void GameControl::AddUnitTowerDamage(int cardId, float damage, bool isPlayer) {
    // At the end of a match the guest gets the final figures from the master, so nothing may be added to them.
    if (Available() && !IsGameOver()) Instance()->statistics.AddDamage(cardId, damage, isPlayer);
}

// ---------------------------------------------------------------- lives

void GameControl::SetLife(bool isPlayer, int newLife) {
    (isPlayer ? life : aiLife) = newLife;
    (isPlayer ? onLifeChangedE : onAiLifeChangedE)(newLife);
}

// A lower number is applied as a loss, so that it passes the same checks and can end the match:
// with 3 lives held and 1 reported, 2 are lost. A higher number is simply set.
void GameControl::SyncLife(int lives, bool isPlayer) {
    // Poses as a remote sender. The side is given from the sender's view, hence `!isPlayer` below.
    const Sender master{.isLocal = false};
    if (lives < Life(isPlayer)) OnLostLife(master, Life(isPlayer) - lives, !isPlayer);
    else if (lives > Life(isPlayer)) SetLife(isPlayer, lives);
}

// Gains stop at the cap: with 2 lives, a cap of 3 and a value of 5, the side gains 1. Without
// `capLife` nothing is gained.
void GameControl::GainLife(int value, bool isPlayer) {
    if (!Available() || value == 0 || !Instance()->capLife) return;
    const int held = Instance()->Life(isPlayer);
    if (held < Instance()->lifeCap) Instance()->SetLife(isPlayer, held + std::min(value, Instance()->lifeCap - held));
}

// Guests return here and wait for the master's call. With 3 lives, a loss of 1 goes out directly,
// while a loss of 3 or more takes the last life and goes through the server.
void GameControl::LostLife(int value, bool isPlayer) {
    if (IsGameOver() || !RemoteCalls::IsMaster()) return;
    // The last life is only lost when the server passes the call on, so that both devices agree on who has lost first.
    // This device may also have lost the connection without knowing.
    if (value < GetLife(isPlayer)) Calls::lostLife.ToAll(value, isPlayer);
    else Calls::lostLife.ToAllViaServer(value, isPlayer);
}

bool GameControl::IsRunByStranger() { return GameController::IsWithStranger() && !RemoteCalls::IsMaster(); }

bool GameControl::IsLifeLossPlausible(bool isPlayer) const {
    // `timeSinceAway` starts at infinity, so a player who was never away gets no such grace.
    constexpr float secondsToFollowAgain = 5;
    return timeSinceAway < secondsToFollowAgain || LivesAtStake(isPlayer) > 0;
}

void GameControl::OnLostLife(const Sender& sender, int value, bool sendersSide) {
    // Translates the sender's view into this device's. If the partner is away, the loss is then
    // cut to leave one life: 3 of 3 becomes 2, and with one life left it becomes 0, which the next
    // check drops.
    const bool isPlayer = sender.Side(sendersSide);
    // Nobody loses a duel to an opponent who is away. If that player never returned, both would have lost it.
    if (isPlayer && sender.isLocal && IsPVPMode() && !Instance()->hasSurrendered && GameController::IsPartnerAway())
        value = std::min(value, GetLife(true) - 1);
    // Two creeps can arrive in the same step. Once the first has ended the match, the winner loses no more lives.
    if (!Available() || value <= 0 || !sender.MayActFor(isPlayer) || IsGameOver()) return;
    if (IsCoopMode() && !sender.isLocal && !sender.isMaster)
        return; // a guest that surrenders leaves the match, and the master's player plays on
    // In co-op, either side's loss is a defeat for this player too.
    const bool isPlayersLoss = isPlayer || IsCoopMode();
    // Comes before anything is recorded, so an implausible loss ends the match without costing a
    // life.
    if (!sender.isLocal && isPlayersLoss && IsRunByStranger() && !Instance()->IsLifeLossPlausible(isPlayer))
        return EndGameDueToDisconnect();
    Instance()->statistics.Of(isPlayer).lifeLostWaves.push_back(Instance()->waveIdx);
    // Stops at zero, because the test for the end compares with exactly 0; losing 5 of 3 lives
    // would otherwise miss it.
    Instance()->SetLife(isPlayer, std::max(0, GetLife(isPlayer) - value));
    if (GameController::match.type == MatchType::Tutorial2)
        onTutorialActionE(isPlayer ? TutorialStep::HeartLost : TutorialStep::AIHeartLost);
    if (GetLife(isPlayer) == 0) EndGame();
    else if (isPlayer) AudioBridge::OnLostLife();
    else AudioBridge::OnOpponentLostLife();
}

void GameControl::ModifyLifeCap(int value, bool isPlayer) {
    if (!Available() || value == 0 || !Instance()->capLife) return;
    Instance()->lifeCap += value;
    Instance()->SetLife(isPlayer, std::min(Instance()->Life(isPlayer) + std::max(value, 0), Instance()->lifeCap));
}

// Collects fractions of a life until they exceed 1, then grants the whole part. At 1.25, one life
// is gained and 0.25 is kept. At the cap, collecting pauses and the fraction stays.
void GameControl::RegenerateLife() {
    if (!regenLife || (capLife && life >= lifeCap)) return;
    lifeRegenCached += lifeRegen * lifeRegenMul * engine::Time::Delta();
    if (lifeRegenCached <= 1) return;
    const int grown = static_cast<int>(lifeRegenCached);
    lifeRegenCached -= static_cast<float>(grown);
    GainLife(grown, true);
}

// ---------------------------------------------------------------- the end

void GameControl::Surrender() {
    if (!Available() || IsGameOver()) return;
    // Must be set before the loss is sent, or OnLostLife would spare the last life while the
    // partner is away.
    Instance()->hasSurrendered = true;
    // Goes out before the loss, because the receiver ignores a surrender once its match is over.
    Calls::surrendered.ToOthers(Instance()->life, true);
    if (IsCoopMode()) OnLostLife(RemoteCalls::Self(), Instance()->life, true); // the partner plays on
    else if (Instance()->inGameNetworkState != InGameNetworkState::ConnectedAndReady)
        Calls::lostLife.ToAll(Instance()->life, true); // the server may not answer
    else Calls::lostLife.ToAllViaServer(Instance()->life, true);
}

void GameControl::OnSurrendered(const Sender& sender, int, bool) {
    // Raises the event at most once. The match itself ends through the lost lives, which arrive as
    // a separate call.
    if (!Available() || sender.isLocal || Instance()->opponentSurrendered || IsGameOver()) return;
    Instance()->opponentSurrendered = true;
    onOpponentSurrenderedE();
}

void GameControl::EndGame() {
    if (!Available() || IsGameOver()) return;
    // Raised before the flag is read, so a listener that sets the flag can still prevent the end.
    onTutorialActionE(TutorialStep::GameOver);
    if (TutorialHooks::preventGameEnd) return;
    EndGame(IsPVPMode() && Instance()->life > 0 ? MatchResult::Win : MatchResult::Lose);
}

void GameControl::EndGame(MatchResult result) {
    if (!Available() || IsGameOver()) return;
    // Set before any listener runs, so that one that calls EndGame again returns at the guard
    // above.
    Instance()->gameState = GameState::Over;
    Instance()->result = result;
    if (result == MatchResult::Win) PerkManager::GainRsc(Instance()->perkRscGainOnWin);
    if (TimescaleManager::Available()) TimescaleManager::Instance()->EndTemporaryTimescale();
    onGameOverE(result);
    const MatchStatistics& counted = Instance()->statistics;
    Calls::endGameStats.ToOthers(counted.CardsOf(true), counted.DamagesOf(true), counted.CardsOf(false),
                                 counted.DamagesOf(false));
    // Sends the figures before settling, so that they don't wait for it.
    RemoteCalls::SendUrgently();
    Instance()->Settle();
}

void GameControl::OnEndGameStats(const std::vector<int>& mastersCards, const std::vector<float>& mastersDamages,
                                 const std::vector<int>& guestsCards, const std::vector<float>& guestsDamages) {
    if (!Available()) return;
    if (!mastersCards.empty() && !guestsCards.empty()) {
        // What the master calls its own is the opponent's here, so the sides are swapped. If
        // either card list is empty, this device keeps its own figures.
        Instance()->statistics.Replace(mastersCards, mastersDamages, false);
        Instance()->statistics.Replace(guestsCards, guestsDamages, true);
    }
    if (IsGameOver()) MergeGameStatTracker::ReportMVP(); // the player may close the game before the results are shown
}

void GameControl::Settle() {
    // Catch exceptions here: the code that ended the match, such as a creep's step or a tap, still has to finish.
    try {
        Settlement::GameOverEconomyGrant(result, SpawnManager::GetCurrentWaveIndex());
        if (!GameController::CountsForPlayer()) return;
        // Reads the result of the last settlement, so the grant has to come first.
        Report::MatchEnded(result, Settlement::Last().previousTrophies);
        engine::Log::Info("Player reached: Wave {}", SpawnManager::GetCurrentWaveIndex());
    } catch (const std::exception& failure) {
        engine::Log::CurrentException("Exception in EndGame()");
        Report::SettlementFailed(failure.what());
    }
}

void GameControl::OnAppQuit() {
    // Quitting a special event early is settled as a defeat.
    if (!IsGameOver() && GameController::IsSpecialEventGame())
        Settlement::GameOverEconomyGrant(MatchResult::Lose, SpawnManager::GetCurrentWaveIndex());
}

void GameControl::OnDestroy() {
    // The setting belongs to the whole engine and would otherwise stay off after the match.
    engine::Input::SetMultiTouch(true);
    if (gameState != GameState::Over) MatchEntry::TakeStake(); // leaving a match forfeits the stake
}

void GameControl::EndGameDueToDisconnect() {
    if (!Available() || IsGameOver()) return;
    if (GameController::IsWithStranger() && GameController::CountsForPlayer()) {
        // Sets the state directly instead of calling EndGame, so `result` stays None and nothing
        // is settled for a cancelled match. Other matches go on to EndGame and are settled as a
        // draw.
        Instance()->gameState = GameState::Over;
        return onOpponentUnusableE();
    }
    onOpponentNeverJoinedE();
    EndGame(MatchResult::Draw);
}

void GameControl::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("gameMode", gameMode)("gameState", gameState)("life", life)("aiLife", aiLife);
    f("capLife", capLife)("lifeCap", lifeCap)("regenLife", regenLife)("lifeRegen", lifeRegen);
    f("perkRscGainOnWin", perkRscGainOnWin)("RecordAltVersionsInTests", RecordAltVersionsInTests);
}

} // namespace TDCore
