#include "game/tutorial/match/screens/TutorialDialogController.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameController.h"
#include "game/battle/screens/hud/UIBuildButton.h"
#include "game/persistence/record/fields/TutorialProgress.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/match/screens/DialogEffects.h"
#include "game/tutorial/match/screens/TutorialCharacter.h"
#include "game/tutorial/match/screens/TutorialCoach.h"
#include "game/tutorial/match/screens/TutorialController.h"
#include "game/tutorial/match/screens/TutorialGoal.h"

static const engine::Registered<TutorialDialogController> registeredTutorialDialogController;

using ContinueAction = DialogDB::ContinueAction;

void TutorialDialogController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("characters", characters)("goal", goal)("advanceButton", advanceButton)("skipDialogButton", skipDialogButton);
    f("SkipTutorialButton", SkipTutorialButton);
    f.Method("Tapped", this, &TutorialDialogController::Tapped);
    f.Method("SkipDialog", this, &TutorialDialogController::SkipDialog);
}

void TutorialDialogController::StartDialog(DialogDB dialog) {
    dialogDB = std::move(dialog);
    lineIndex = std::max(dialogDB.initialElement, 0) - 1;
    isRunning = true;
    for (const auto& speaker : characters) speaker->onSpoken.Subscribe(this, &TutorialDialogController::ShowTap);
    AdvanceDialog();
}

void TutorialDialogController::Finish() {
    if (!std::exchange(isRunning, false)) return;
    timers.clear();
    RunAdvanceHooks();
    HideSpeakers();
    for (const auto& button : {advanceButton, skipDialogButton, SkipTutorialButton}) button->SetActive(false);
    TutorialController::Instance()->Coach().Leave();
    if (GameController::CountsForPlayer())
        MenuTutorialController::StoreProgress(dialogDB.DialogID, TutorialProgress::done);
}

// ---------------------------------------------------------------- starting a line

void TutorialDialogController::AdvanceDialog() {
    std::erase_if(timers, [](const Timer& timer) { return timer.endsWithLine; });
    RunAdvanceHooks();
    if (++lineIndex >= std::ssize(dialogDB.characterDialog)) return Finish();

    const DialogDB::CharacterDialog& line = Line();
    numActions = 0;
    isAdvancing = false;
    eventActions.assign(line.tutorialEvents.size(), 0);
    advanceButton->SetActive(false);
    skipDialogButton->SetActive(false);
    goal->Hide();
    HideSpeakers(line.character);

    if (line.character != Characters::Blank) timers.push_back({line.dialogDelay, [this] { Speak(); }});
    if (line.fallbackTime > 0) timers.push_back({line.fallbackTime, [this] { AdvanceDialog(); }});
    if (line.continueAction == ContinueAction::Automatic) DelayedAdvance();
    for (const DialogDB::TutorialEvent& event : line.tutorialEvents)
        if (event.BeginsWithItsLine() || event.eventType == DialogDB::TutorialEventType::SetGoal)
            TriggerTutorialEvent(event);
}

/// Never runs the event immediately, because actions are reported in the middle of another object's step.
void TutorialDialogController::TriggerTutorialEvent(const DialogDB::TutorialEvent& event) {
    const auto apply = [this, &event] {
        try {
            if (event.eventType != DialogDB::TutorialEventType::SetGoal) return ApplyDialogEvent(event);
            goal->Set(DialogDB::GoalType{event.eventParams.Int(0)}, event.eventParams.Int(1));
            OnAdvance([this] { goal->ResetGoalInfo(); });
        } catch (...) {
            engine::Log::CurrentException(fmt::format("{} in {}", engine::NameOf(event.eventType), dialogDB.name));
        }
    };
    timers.push_back({event.eventDelay, apply, false});
}

void TutorialDialogController::Speak() {
    SkipTutorialButton->SetActive(dialogDB.showDevSkip || KeepSkipButtonActive);
    TutorialController::Instance()->Coach().EndIntro();
    for (const auto& speaker : characters) {
        if (speaker->character != Line().character) continue;
        // If a line waits for an action, the player needs the whole screen.
        skipDialogButton->SetActive(AllowLineSkipping && Line().continueAction == ContinueAction::Tap);
        return speaker->Speak(dialogDB.TextOf(lineIndex), Line().continueAction == ContinueAction::Tap);
    }
    engine::Log::Error("{} not found", engine::NameOf(Line().character));
    ShowTap();
}

void TutorialDialogController::HideSpeakers(std::optional<Characters> but) {
    for (const auto& speaker : characters)
        if (speaker->character != but) speaker->Hide();
}

// ---------------------------------------------------------------- ending a line

void TutorialDialogController::OnFixedUpdate() {
    for (Timer& timer : timers) timer.seconds -= engine::Time::Delta();
    while (isRunning) { // in the order of the script, and one at a time, because each may end the line
        const auto due = std::ranges::find_if(timers, [](const Timer& timer) { return timer.seconds <= 0; });
        if (due == timers.end()) break;
        const auto call = std::move(due->call);
        timers.erase(due);
        call();
    }
    if (isRunning) SkipUnaffordableBuild();
}

void TutorialDialogController::SkipUnaffordableBuild() {
    const auto isLate = [](const Timer& timer) { return !timer.endsWithLine; };
    if (Line().continueAction != ContinueAction::BuildTower || numActions >= Line().actionCount ||
        std::ranges::any_of(timers, isLate) || TDCore::UIBuildButton::CanBuild())
        return;
    engine::Log::Info("Tutorial fallback: Advancing past BuildTower action due to insufficient resources (cost: {})",
                      TDCore::TowerManager::GetTowerPrice(true));
    CheckContinueAction(ContinueAction::BuildTower);
}

void TutorialDialogController::CheckContinueAction(ContinueAction action) {
    if (!isRunning) return;
    const DialogDB::CharacterDialog& line = Line();
    for (std::size_t i = 0; i < line.tutorialEvents.size(); ++i) {
        const DialogDB::TutorialEvent& event = line.tutorialEvents[i];
        if (event.requiredAction != action || ++eventActions[i] != std::max(event.requiredActionCount, 1)) continue;
        RunAdvanceHooks();
        if (event.eventType != DialogDB::TutorialEventType::SetGoal) TriggerTutorialEvent(event);
    }
    if (action != line.continueAction || ++numActions < line.actionCount || isAdvancing) return;
    if (line.character != Characters::Blank && action != ContinueAction::HeartLost &&
        action != ContinueAction::GameOver) {
        TutorialController::Instance()->Coach().Cheer();
        for (const auto& speaker : characters) speaker->Cheer();
    }
    DelayedAdvance();
}

/// Does nothing if the line is already ending, so that a second action doesn't skip the next one.
void TutorialDialogController::DelayedAdvance() {
    if (!std::exchange(isAdvancing, true))
        timers.push_back({std::max(Line().continueDelay, engine::Time::FixedStep()), [this] { AdvanceDialog(); }});
}

void TutorialDialogController::RunAdvanceHooks() {
    for (const auto& undo : std::exchange(advanceHooks, {})) undo();
}

void TutorialDialogController::ShowTap() {
    skipDialogButton->SetActive(false);
    advanceButton->SetActive(isRunning && !isAdvancing && Line().continueAction == ContinueAction::Tap);
}

void TutorialDialogController::Tapped() {
    advanceButton->SetActive(false);
    DelayedAdvance();
}

void TutorialDialogController::SkipDialog() {
    constexpr float hurried = 8;
    skipDialogButton->SetActive(false);
    for (const auto& speaker : characters) speaker->SetAnimSpeed(hurried);
}
