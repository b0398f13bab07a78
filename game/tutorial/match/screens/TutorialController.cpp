#include "game/tutorial/match/screens/TutorialController.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/screens/hud/UIHUD.h"
#include "game/battle/waves/Path.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/tutorial/lessons/TutorialReports.h"
#include "game/tutorial/match/screens/TutorialCoach.h"
#include "game/tutorial/match/screens/TutorialDialogController.h"
#include "game/ui/popups/GenericPopup.h"

using namespace TDCore;

static const engine::Registered<TutorialController> registeredTutorialController;

void TutorialController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("dialogController", dialogController)("coach", coach)("tutorialWaves", tutorialWaves);
    f.Method("SkipTutorial", this, &TutorialController::SkipTutorial);
}

TutorialDialogController& TutorialController::Dialog() const { return *dialogController; }
TutorialCoach& TutorialController::Coach() const { return *coach; }

// ---------------------------------------------------------------- the start

void TutorialController::OnCreate() {
    SceneSingleton::OnCreate();
    if (GameController::IsTutorialGame()) onTutorialActionE.Subscribe(this, &TutorialController::TutorialActionTaken);
}

void TutorialController::OnDestroy() {
    TutorialHooks::preventGameEnd = false;
    TutorialHooks::simplifiedResult.reset();
}

void TutorialController::Init() {
    const bool isTest = std::exchange(runTestTutorial, false), isCoop = GameController::IsCoopGame();
    std::optional<DialogDB> dialog;
    if (isTest) dialog = DialogDB::Load(DialogDB::testTutorial);
    else if (GameController::match.type != MatchType::Tutorial)
        dialog = DialogDB::Load(NextMatchOverrides::Instance().TakeAsset(isCoop).value_or(
            isCoop ? DialogDB::coopTutorial : DialogDB::mainTutorial));

    if (dialog)
        StartTutorial(isTest ? Tutorials::Test : isCoop ? Tutorials::Coop : Tutorials::Main, *std::move(dialog));
    else StartRegularWaves(true); // without a script, this is an ordinary match
}

void TutorialController::StartTutorial(Tutorials tutorial, DialogDB dialog) {
    currentTutorial = tutorial;
    UIHUD::Instance()->SetActiveSurrenderButton(false);
    SpawnManager::Instance()->spawnCDType = SpawnCDType::None;
    for (Wave& wave : tutorialWaves) {
        wave.InitVars();
        wave.AssignSubwavePath(0);
    }
    TakeOverBoards();
    UnitCreep::OnUnitDespawn.Subscribe(this, [this](UnitCreep& creep) { lastCreepDeathPos = creep.GetPos(); });
    onGameOverE.Subscribe(this, [this](MatchResult) { dialogController->Finish(); });

    coach->object->SetActive(true);
    dialogController->KeepSkipButtonActive = tutorial != Tutorials::Test;
    dialogController->StartDialog(std::move(dialog));
}

void TutorialController::TutorialActionTaken(TDCore::TutorialStep step) {
    using Step = TDCore::TutorialStep;
    using Action = DialogDB::ContinueAction;
    static const std::map<Step, Action> actions{
        {Step::TowerMerged, Action::MergeTower},  {Step::UpgradedTower, Action::UpgradedTower},
        {Step::HeartLost, Action::HeartLost},     {Step::UserTowerBuilt, Action::BuildTower},
        {Step::AIHeartLost, Action::AIHeartLost}, {Step::CreepKilled, Action::CreepKilled},
        {Step::GameOver, Action::GameOver}};
    SpawnManager::Instance()->tutorial.step = step;
    if (step == Step::InitManagers) Init();
    if (step == Step::UserTowerBuilt && !buildQueue.empty()) buildQueue.pop_front();
    if (actions.contains(step)) dialogController->CheckContinueAction(actions.at(step));
}

// ---------------------------------------------------------------- the boards

void TutorialController::TakeOverBoards() {
    TowerManager::Rules& rules = TowerManager::Instance()->rules;
    rules.mayDrag = [this](const UnitTower& tower) { return MergeAllowed(tower.nodeID); };
    rules.chooseCard = [this](bool isPurchase) { return ChooseCard(isPurchase); };
    TowerManager::OnPreProcessBuildTower.Subscribe(this, &TutorialController::ChooseNode);
    Merge::onSettledE.Subscribe(this, [this](const Merge& merge) {
        if (!merge.isPlayer && merge.regularResult && !mergeQueue.empty()) mergeQueue.pop_front();
    });
}

bool TutorialController::MergeAllowed(int node) const {
    return mergeExceptions.empty() ? !preventMerging : std::ranges::count(mergeExceptions, node) > 0;
}

int TutorialController::ChooseCard(bool isPurchase) {
    if (isPurchase) {
        const int queued = buildQueue.empty() ? -1 : buildQueue.front().deckIndex;
        return queued >= 0 ? queued : NextMatchOverrides::Instance().CheckNewCardFeature();
    }
    if (mergeQueue.empty()) return -1;
    const int result = mergeQueue.front();
    mergeQueue.pop_front();
    return result;
}

void TutorialController::ChooseNode(TowerContract& contract) {
    if (!contract.isPlayer || !contract.useRsc || buildQueue.empty()) return;
    const int node = buildQueue.front().node;
    if (node >= 0 && TowerManager::GetTowerOnNode(true, node) == nullptr) contract.nodeId = node;
}

// ---------------------------------------------------------------- the waves

void TutorialController::SpawnWave(const Wave& wave) {
    SpawnManager& waves = *SpawnManager::Instance();
    // The wave becomes the current one, so that killed creeps are sent to the other board.
    if (!regularWavesRun) {
        if (waves.currentWaveIdx < 0) waves.sender.Start();
        waves.waveList.push_back(wave);
        waves.currentWaveIdx = waves.waveList.back().waveIdx = static_cast<int>(waves.waveList.size()) - 1;
        onNewWaveE(waves.currentWaveIdx + 1);
    }
    for (const SubWave& subWave : wave.subWaveList) StartRoutine(SpawnSubWave(subWave));
}

engine::Routine TutorialController::SpawnSubWave(SubWave subWave) {
    co_await engine::StepSeconds(subWave.delay);
    for (int i = 0; i < subWave.spawnCount && !GameControl::IsGameOver(); ++i) {
        SpawnManager& waves = *SpawnManager::Instance();
        if (subWave.path->IsPlayer() || !waves.tutorial.opponentDisabled)
            waves.factory.SpawnUnit(*subWave.prefab.Get(), std::max(waves.currentWaveIdx, 0), *subWave.path, &subWave);
        co_await engine::StepSeconds(subWave.spacing);
    }
}

void TutorialController::StartRegularWaves(bool setBoss) {
    SpawnManager& waves = *SpawnManager::Instance();
    regularWavesRun = true;
    waves.currentWaveIdx = -1;
    waves.tutorial.step = TDCore::TutorialStep::None;
    waves.StartGame(setBoss);
}

// ---------------------------------------------------------------- skipping

void TutorialController::SkipTutorial() {
    // The green button continues the tutorial. Neither a tap beside the popup nor the back key skips it.
    UIHUD::ShowGenericPopup(
        {.title = "txtSkipTutorial",
         .messages = {{currentTutorial == Tutorials::Coop ? "SkipCoopTutorial" : "SkipPVPTutorial"}},
         .okText = "txtNo",
         .cancelText = "txtYes",
         .onCancel = [this] { SkipConfirmed(); },
         .titleColour = TitleColours::Red,
         .manualCloseOnly = true,
         .callCancelOnTapOff = false});
}

void TutorialController::SkipConfirmed() {
    if (GameControl::IsGameOver()) return;
    const bool isCoop = currentTutorial == Tutorials::Coop;
    dialogController->Finish();
    TutorialHooks::preventGameEnd = false;
    GameControl::Instance()->hasSurrendered = true;
    if (isCoop) {
        if (MatchEntry::HasTakenCoopEntry()) CoopEntries::IncreaseCoopCount(1);
    } else {
        onAiLifeChangedE(GameControl::Instance()->aiLife = 0);
    }
    GameControl::EndGame(isCoop ? MatchResult::Lose : MatchResult::Win);
    Report::TutorialSkipped(isCoop ? "coop" : currentTutorial == Tutorials::Main ? std::to_string(TutorialStep) : "");
}
