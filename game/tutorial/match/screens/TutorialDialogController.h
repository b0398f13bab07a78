#pragma once

#include "engine/scene/Component.h"
#include "game/tutorial/scripts/DialogDB.h"

class TutorialCharacter;
class TutorialGoal;

/// Plays a dialog: shows each line, runs its events, and decides when the line is over. The time is counted in fixed
/// steps, even while the script has paused the fight.
class TutorialDialogController : public engine::Component {
public:
    bool AllowLineSkipping = true;
    bool KeepSkipButtonActive = true;

    void StartDialog(DialogDB dialog);
    void CheckContinueAction(DialogDB::ContinueAction action);
    /// Ends the dialog at any point.
    void Finish();
    /// Returns -1 before the first line and after the last.
    int CurrentLine() const { return isRunning ? lineIndex : -1; }

    /// Runs `undo` once: when the line ends, or earlier if an action triggers one of the line's events.
    void OnAdvance(std::function<void()> undo) { advanceHooks.push_back(std::move(undo)); }
    void ShowSkipTutorialButton(bool shown) { SkipTutorialButton->SetActive(shown); }

    void Describe(engine::Fields& f) override;
    void OnFixedUpdate() override;

private:
    struct Timer {
        float seconds = 0;
        std::function<void()> call;
        bool endsWithLine = true;
    };

    const DialogDB::CharacterDialog& Line() const { return dialogDB.characterDialog.at(lineIndex); }
    void AdvanceDialog();
    void DelayedAdvance();
    void RunAdvanceHooks();
    void TriggerTutorialEvent(const DialogDB::TutorialEvent& event);
    void SkipUnaffordableBuild();
    void Speak();
    void ShowTap();
    void HideSpeakers(std::optional<Characters> but = {});
    void Tapped();
    void SkipDialog();

    std::vector<engine::Ref<TutorialCharacter>> characters;
    engine::Ref<TutorialGoal> goal;
    engine::Ref<engine::SceneObject> advanceButton, skipDialogButton, SkipTutorialButton;

    DialogDB dialogDB;
    int lineIndex = -1;
    int numActions = 0;
    std::vector<int> eventActions; ///< The number of actions so far, for each event of the line.

    std::vector<std::function<void()>> advanceHooks;
    std::vector<Timer> timers;
    bool isRunning = false, isAdvancing = false;
};
