#include "game/battle/match/GameControl.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/flow/SideDriver.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/waves/SpawnManager.h"

namespace TDCore {

static const engine::Registered<GameControl> registered;

engine::Ref<GameControl> GameControl::instance;

// ---------------------------------------------------------------- the beginning

void GameControl::OnCreate() {
    instance = this;
    if (GameController::IsCoopGame()) gameMode = GameMode::Coop;
    if (gameMode == GameMode::Coop) life = aiLife = 1;
    onNewWaveE.Subscribe(this, &GameControl::OnNewWave);
}

void GameControl::Init() {
    if (isReady || gameState == GameState::Over) return;
    isReady = true;
    ObjectPoolManager::Init();
    TowerManager::Init();
    for (const bool isPlayer : {true, false}) SeatDriver(isPlayer);
    for (const bool isPlayer : {true, false}) InstantiatePerks(isPlayer);
    if (SpawnManager::instance) SpawnManager::instance->Init(GameController::IsTutorialGame());
    onMatchReadyE();
    if (GameController::IsTutorialGame()) onTutorialActionE(TutorialStep::InitManagers);
}

void GameControl::SeatDriver(bool isPlayer) {
    const std::string& driver = GameController::match.Side(isPlayer).driver;
    if (!driver.empty()) SideDriver::Seat(driver, isPlayer, *object);
}

void GameControl::InstantiatePerks(bool isPlayer) {
    for (const MatchCard& card : GameController::match.Side(isPlayer).deck) {
        const LevelPerk* chosen = LevelPerk_DB::GetSelectedPerk(card.id, isPlayer);
        if (chosen == nullptr) continue;
        engine::SceneObject* copy = engine::InstantiateInactive(*chosen->object, object);
        copy->GetComponent<LevelPerk>()->IsPlayer = isPlayer;
        copy->SetActive(true);
    }
}

void GameControl::StartGame() {
    if (Is(GameState::Init)) instance->gameState = GameState::Playing;
}

// ---------------------------------------------------------------- while it runs

void GameControl::OnFixedUpdate() {
    if (gameState != GameState::Init && gameState != GameState::Playing) return;
    totalGameTime += engine::Time::Delta();
    timeSinceWaveStart += engine::Time::Delta();
    RegenerateLife();
    if (gameState == GameState::Init && GameController::IsMultiplayerGame()) {
        totalLoadTime += engine::Time::Delta();
        if (totalLoadTime > maxLoadTime) EndGameDueToDisconnect();
    }
}

void GameControl::OnNewWave(int wave) {
    if (wave == waveIdx) return;
    waveIdx = wave;
    timeSinceWaveStart = 0;
}

void GameControl::InvalidAction(const std::string& message) { onPopupMessageE(message, false); }

void GameControl::AddTotalDamage(bool isPlayer, float damage) {
    if (instance) instance->statistics.Of(isPlayer).totalDamage += damage;
}

void GameControl::AddUnitTowerDamage(const Unit& source, float damage, bool isPlayer) {
    if (source.IsTower())
        AddUnitTowerDamage(static_cast<const UnitTower&>(source).PlayerInfoStaticId, damage, isPlayer);
}

void GameControl::AddUnitTowerDamage(int cardId, float damage, bool isPlayer) {
    if (instance) instance->statistics.AddDamage(cardId, damage, isPlayer);
}

// ---------------------------------------------------------------- lives

void GameControl::SetLife(bool isPlayer, int newLife) {
    (isPlayer ? life : aiLife) = newLife;
    (isPlayer ? onLifeChangedE : onAiLifeChangedE)(newLife);
}

void GameControl::GainLife(int value, bool isPlayer) {
    if (!instance || value == 0 || !instance->capLife) return;
    const int held = instance->Life(isPlayer);
    if (held < instance->lifeCap) instance->SetLife(isPlayer, held + std::min(value, instance->lifeCap - held));
}

void GameControl::LostLife(int value, bool isPlayer) {
    // Two creeps can arrive in one step: the winner keeps the lives that he won with.
    if (!instance || value <= 0 || IsGameOver()) return;
    instance->statistics.Of(isPlayer).lifeLostWaves.push_back(instance->waveIdx);
    instance->SetLife(isPlayer, std::max(0, instance->Life(isPlayer) - value));
    if (GameController::match.type == MatchType::Tutorial2)
        onTutorialActionE(isPlayer ? TutorialStep::HeartLost : TutorialStep::AIHeartLost);
    if (instance->Life(isPlayer) == 0) EndGame();
}

void GameControl::ModifyLifeCap(int value, bool isPlayer) {
    if (!instance || value == 0 || !instance->capLife) return;
    instance->lifeCap += value;
    instance->SetLife(isPlayer, std::min(instance->Life(isPlayer) + std::max(value, 0), instance->lifeCap));
}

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
    if (!instance || IsGameOver()) return;
    instance->hasSurrendered = true;
    LostLife(instance->life, true);
}

void GameControl::EndGame() {
    if (!instance || IsGameOver()) return;
    onTutorialActionE(TutorialStep::GameOver);
    EndGame(IsPVPMode() && instance->life > 0 ? MatchResult::Win : MatchResult::Lose);
}

void GameControl::EndGame(MatchResult result) {
    if (!instance || IsGameOver()) return;
    instance->gameState = GameState::Over;
    instance->result = result;
    if (result == MatchResult::Win) PerkManager::GainRsc(instance->perkRscGainOnWin);
    onGameOverE(result);
}

void GameControl::EndGameDueToDisconnect() {
    if (!instance || IsGameOver()) return;
    onOpponentNeverJoinedE();
    EndGame(MatchResult::Draw);
}

void GameControl::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("gameMode", gameMode)("gameState", gameState)("life", life)("aiLife", aiLife);
    f("capLife", capLife)("lifeCap", lifeCap)("regenLife", regenLife)("lifeRegen", lifeRegen);
    f("perkRscGainOnWin", perkRscGainOnWin);
}

} // namespace TDCore
