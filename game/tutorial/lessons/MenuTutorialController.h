#pragma once

#include "engine/core/Event.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/tutorial/scripts/MenuTutorialStep.h"
#include "game/tutorial/scripts/ScriptParams.h"

class MenuTutorial;
struct MatchOutcome;
struct TutorialDB;

/// Decides which of the menu's lessons start, and tells the running ones what the player does. It exists for the whole
/// run of the game.
///
///     MenuTutorialController::CheckContinueAction(MenuTutorialStep::CardSelected, object);
///
/// Without a controller, no lesson runs.
class MenuTutorialController : public SceneSingleton<MenuTutorialController> {
public:
    /// Loads the lessons and starts those for the game's start. Call this once the content and the saves are loaded.
    void Initialize();
    void Initialize(std::vector<std::shared_ptr<const TutorialDB>> tutorials);
    static bool IsInitialized() { return Available() && Instance()->isInitialized; }

    // ------------------------------------------------ reporting what happens

    static void Raise(TriggerTiming timing, const ScriptParams& timingParams = {});
    static void CheckContinueAction(MenuTutorialStep action, engine::SceneObject* window = nullptr);
    /// Called when the menu is open and no longer covered by anything that opened with it. Does nothing if it is called
    /// again in the same menu.
    static void CheckStandardMenu();

    // ------------------------------------------------ queries

    static bool TutorialRunning() { return !ActiveTutorials().empty(); }
    static bool VisualTutorialRunning();
    static bool WaitingForUsername();
    /// Returns the running lessons, in the order in which they started.
    static std::vector<std::shared_ptr<MenuTutorial>> ActiveTutorials();
    const std::vector<std::shared_ptr<const TutorialDB>>& AllTutorials() const { return allTutorials; }
    static bool IsInMenu();

    /// If true, the loading screen stays, to hide the menu while the first duel starts.
    inline static bool DDOLFlagged = false;

    inline static engine::Event<MenuTutorialStep, engine::SceneObject* /*window*/> onAction;
    inline static engine::Event<> onVisualStep;
    /// Raised when the lessons have been checked in this menu. One of them may now need a tutorial match.
    inline static engine::Event<> onMenuChecked;
    /// Subscribers remove the lessons' highlights and messages.
    inline static engine::Event<> onClearUIElements;
    /// Raised when pages that lessons had switched off are available again, because the menu must then be reloaded.
    inline static engine::Event<> onPagesFreed;

    // ------------------------------------------------ skipping

    /// Ends the running lessons, and skips the rest of their current sections.
    void SkipCurrentStep();
    void SkipActiveTutorials();
    void SkipAllTutorials();
    /// Marks the lessons for newcomers as done, without granting their gifts. For players who have played before, or
    /// who start over.
    void SkipTutorialsOnReset();
    /// Ends the running lessons, but keeps their progress.
    void ClearActiveTutorials();
    /// Ends only the running lessons that show something.
    void CancelVisualTutorials();

    static void StoreProgress(const std::string& id, int step);
    /// Called when the player's record was replaced. If the new one is from a version before 5.7, marks the lessons of
    /// that time as done.
    static void CheckLegacyTutorialsOnSignIn();

    void OnCreate() override;
    void OnUpdate() override;

private:
    void CheckTutorialStart(const std::shared_ptr<const TutorialDB>& tutorial, TriggerTiming timing,
                            const ScriptParams& timingParams);
    void OnSceneLoaded(engine::Scene& scene);
    void OnMatchSettled(const MatchOutcome& outcome);
    void OnRecordReplaced();
    void SkipLessonsForVeteran();
    static void CheckLegacyTutorialsForVersion();

    std::vector<std::shared_ptr<const TutorialDB>> allTutorials;
    std::vector<std::shared_ptr<MenuTutorial>> activeTutorials; ///< Includes those that have just ended.
    bool isInitialized = false;
    bool isMenuCheckPending = false, isBackFromMatch = false;
};
