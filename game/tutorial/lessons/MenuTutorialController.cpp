#include "game/tutorial/lessons/MenuTutorialController.h"

#include "game/accounts/FirebaseAuthenticator.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/conditions/StandardUIConditions.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/testers/SROptions.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/progression/chests/Chests.h"
#include "game/quests/QuestManager.h"
#include "game/social/names/NameChoice.h"
#include "game/tutorial/lessons/MenuTutorial.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"

#include <set>

static const engine::Registered<MenuTutorialController> registeredMenuTutorialController;

static constexpr float firstVersionWithLessons = 5.7f;
static constexpr const char* legacyTutorials[] = {"tut3complete", "rosterTutComplete", "draftTutComplete",
                                                  "coopTutComplete"};

static TutorialProgress& ProgressOfLessons() { return UserData::Instance()->userDataInfo.flags.tutorialProgress; }

void MenuTutorialController::StoreProgress(const std::string& id, int step) {
    if (UserData::Available()) ProgressOfLessons().UpdateTutorialCompletion(id, step);
}

// ---------------------------------------------------------------- the start

void MenuTutorialController::OnCreate() {
    SceneSingleton::OnCreate();
    StandardUIConditions::tutorialActive = &TutorialRunning;
    NextMatchOverrides::Instance().Connect();

    engine::SceneManager::onSceneLoaded.Subscribe(this, &MenuTutorialController::OnSceneLoaded);
    SavedProgress::OnReplaced.Subscribe(this, &MenuTutorialController::OnRecordReplaced);
    AssetManager::onAssetBundlesLoaded.Subscribe(this, [this] {
        if (isInitialized) Initialize();
    });
    FirebaseAuthenticator::OnAllUserDataDeleted.Subscribe(this, &MenuTutorialController::SkipTutorialsOnReset);
    SROptions::OnSkippingAhead.Subscribe(this, &MenuTutorialController::ClearActiveTutorials);
    NbGameManager::OnConnectionMissed.Subscribe(this, &MenuTutorialController::CancelVisualTutorials);

    const auto reportAs = [this](auto& event, MenuTutorialStep action) {
        event.Subscribe(this, [action](auto&&...) { CheckContinueAction(action); });
    };
    reportAs(NameChoice::OnUsernameSet, MenuTutorialStep::UsernameSet);
    reportAs(Chests::OnOpening, MenuTutorialStep::ChestSelected);
    reportAs(UserData::OnTrophyRewardChange, MenuTutorialStep::ArenaRewardClaimed);
    reportAs(QuestManager::onRedeemed, MenuTutorialStep::QuestRedeemed);
    Settlement::onSettled.Subscribe(this, &MenuTutorialController::OnMatchSettled);
}

void MenuTutorialController::Initialize() { Initialize(TutorialDB::LoadAll()); }

void MenuTutorialController::Initialize(std::vector<std::shared_ptr<const TutorialDB>> tutorials) {
    isInitialized = true;
    allTutorials = std::move(tutorials);
    SkipLessonsForVeteran();
    CheckLegacyTutorialsForVersion();

    // Removes the co-op dialogs that earlier lessons have queued. Lessons that start with the game queue theirs again.
    if (!TutorialRunning()) NextMatchOverrides::Instance().coopAssetQueue.clear();
    Raise(TriggerTiming::Startup);
}

void MenuTutorialController::OnRecordReplaced() {
    if (!isInitialized) return;
    ClearActiveTutorials();
    CheckLegacyTutorialsOnSignIn();
    Initialize();
}

/// Players who played before there were lessons, on this device or another one, don't need any.
void MenuTutorialController::SkipLessonsForVeteran() {
    const UserData& player = *UserData::Instance();
    const auto hasBegun = [](const auto& lesson) { return ProgressOfLessons().HasData(lesson->TutorialID); };
    if (player.WinCount() + player.LossCount() > 0 && std::ranges::none_of(allTutorials, hasBegun))
        SkipTutorialsOnReset();
}

void MenuTutorialController::CheckLegacyTutorialsForVersion() {
    if (NbPrefs::GetFloat("versionPlayed", firstVersionWithLessons) >= firstVersionWithLessons) return;
    for (const char* id : legacyTutorials)
        if (NbPrefs::GetInt(id) >= 1) StoreProgress(id, TutorialProgress::done);
}

void MenuTutorialController::CheckLegacyTutorialsOnSignIn() {
    const float version = UserData::Instance()->userDataInfo.flags.versionPlayed; // 0 in a new record
    if (version <= 0 || version >= firstVersionWithLessons) return;
    for (const char* id : legacyTutorials) StoreProgress(id, TutorialProgress::done);
}

// ---------------------------------------------------------------- starting lessons

void MenuTutorialController::Raise(TriggerTiming timing, const ScriptParams& timingParams) {
    if (!IsInitialized() || !UserData::Available()) return;
    for (const auto& tutorial : std::vector(Instance()->allTutorials)) {
        try {
            Instance()->CheckTutorialStart(tutorial, timing, timingParams);
        } catch (...) {
            return engine::Log::CurrentException("Starting the lesson " + tutorial->name);
        }
    }
}

void MenuTutorialController::CheckTutorialStart(const std::shared_ptr<const TutorialDB>& tutorial, TriggerTiming timing,
                                                const ScriptParams& timingParams) {
    const std::string& id = tutorial->TutorialID;
    if (std::ranges::any_of(ActiveTutorials(), [&](const auto& each) { return each->Script().TutorialID == id; }))
        return;
    int index = ProgressOfLessons().GetTutorialCompletion(id);
    if (index <= 0) index = std::max(tutorial->initialElement, 0);

    // A failed condition leads to another step, and these steps may form a loop.
    for (std::set<int> tested; index < tutorial->StepCount() && tested.insert(index).second;) {
        const TutorialDB::TutorialStep& step = tutorial->tutorialSteps[index];
        if (!step.TimingValid(timing, timingParams, id) || (step.VisualStep && VisualTutorialRunning())) return;
        int failStep = 0;
        if (step.ConditionsValid(failStep)) {
            const auto lesson = std::make_shared<MenuTutorial>(tutorial, index);
            activeTutorials.push_back(lesson);
            return lesson->AdvanceTutorial();
        }
        if (failStep < 1) return;
        StoreProgress(id, index = failStep);
    }
}

bool MenuTutorialController::IsInMenu() { return engine::SceneManager::ActiveName() == "StandardMenu"; }

void MenuTutorialController::OnSceneLoaded(engine::Scene& scene) {
    if (scene.Name() == GameController::matchScene) isBackFromMatch = true;
    isMenuCheckPending = IsInMenu();
    if (!IsInMenu()) return;

    // What these lessons showed has disappeared with the last menu, for example after a change of language. They start
    // again in this menu.
    for (const auto& lesson : ActiveTutorials())
        if (const auto& step = *lesson->CurrentStep();
            step.VisualStep && lesson->stepBeganInMenu && step.continueAction != MenuTutorialStep::SceneLoaded)
            lesson->CancelTutorial();

    for (const auto& lesson : ActiveTutorials())
        if (lesson->CurrentStep()->TimingValid(TriggerTiming::StandardMenuUI, {}, {})) lesson->RunEvents();
    Raise(TriggerTiming::StandardMenuUI);
}

void MenuTutorialController::CheckStandardMenu() {
    if (!IsInitialized() || !std::exchange(Instance()->isMenuCheckPending, false)) return;
    Raise(std::exchange(Instance()->isBackFromMatch, false) ? TriggerTiming::PostBattle : TriggerTiming::StandardMenu);
    CheckContinueAction(MenuTutorialStep::SceneLoaded);
    TutorialHooks::recordingFromQueue = false;
    onMenuChecked();
}

// ---------------------------------------------------------------- running lessons

std::vector<std::shared_ptr<MenuTutorial>> MenuTutorialController::ActiveTutorials() {
    if (!Available()) return {};
    auto running = Instance()->activeTutorials;
    std::erase_if(running, [](const auto& lesson) { return lesson->IsOver() || lesson->CurrentStep() == nullptr; });
    return running;
}

bool MenuTutorialController::VisualTutorialRunning() {
    return std::ranges::any_of(ActiveTutorials(), &MenuTutorial::isVisual);
}

bool MenuTutorialController::WaitingForUsername() {
    return std::ranges::any_of(ActiveTutorials(), [](const auto& lesson) {
        return lesson->CurrentStep()->continueAction == MenuTutorialStep::UsernameSet;
    });
}

void MenuTutorialController::OnUpdate() {
    std::erase_if(activeTutorials, [](const auto& lesson) { return lesson->IsOver(); });
    for (const auto& lesson : ActiveTutorials())
        if (!lesson->IsOver()) lesson->Update();
}

void MenuTutorialController::CheckContinueAction(MenuTutorialStep action, engine::SceneObject* window) {
    for (const auto& lesson : ActiveTutorials()) lesson->CheckContinueAction(action, window);
    onAction(action, window);
}

void MenuTutorialController::OnMatchSettled(const MatchOutcome& outcome) {
    using enum MenuTutorialStep;
    if (outcome.result == MatchResult::Draw) return; // the match never began, or the server restarted
    CheckContinueAction(GameFinished);
    CheckContinueAction(GameController::IsCoopGame() ? CoopFinished : PVPFinished);
    CheckContinueAction(outcome.result == MatchResult::Win ? GameWon : GameLost);
}

// ---------------------------------------------------------------- skipping

void MenuTutorialController::SkipCurrentStep() {
    for (const auto& lesson : ActiveTutorials()) lesson->LeaveAt(lesson->GetNextEndPoint());
    onClearUIElements();
}

void MenuTutorialController::SkipActiveTutorials() {
    for (const auto& lesson : ActiveTutorials()) lesson->LeaveAt(lesson->Script().StepCount());
    ClearActiveTutorials();
}

void MenuTutorialController::SkipAllTutorials() {
    for (const auto& tutorial : allTutorials) StoreProgress(tutorial->TutorialID, TutorialProgress::done);
    PlayerPrefsHandler::TutorialOneComplete.Set(1);
    PlayerPrefsHandler::TutorialTwoComplete.Set(1);
    PlayerPrefsHandler::SetIsTutorialEverShown(0);
    SkipActiveTutorials();
}

void MenuTutorialController::SkipTutorialsOnReset() {
    for (const auto& tutorial : allTutorials)
        if (tutorial->SkipIfDataResets) StoreProgress(tutorial->TutorialID, TutorialProgress::done);
    PlayerPrefsHandler::TutorialOneComplete.Set(1);
    PlayerPrefsHandler::TutorialTwoComplete.Set(1);
    ClearActiveTutorials();
}

void MenuTutorialController::ClearActiveTutorials() {
    for (const auto& lesson : ActiveTutorials()) lesson->CancelTutorial();
    DDOLFlagged = false;
    NextMatchOverrides::Instance().ClearQueues();
    onClearUIElements();
    if (NextMatchOverrides::Instance().KeepsPagesBack()) onPagesFreed();
    NextMatchOverrides::Instance().overrideMenuCanvasContent.reset();
}

void MenuTutorialController::CancelVisualTutorials() {
    for (const auto& lesson : ActiveTutorials())
        if (lesson->isVisual) lesson->CancelTutorial();
}
