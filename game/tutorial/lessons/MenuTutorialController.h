#pragma once

#include "engine/core/Event.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/tutorial/scripts/MenuTutorialStep.h"
#include "game/tutorial/scripts/ScriptParams.h"

class MenuTutorial;
struct MatchOutcome;
struct TutorialDB;

/// Decides which lessons of the menu begin, and tells the running ones what the player does. It stays for the whole
/// run.
///
///     MenuTutorialController::CheckContinueAction(MenuTutorialStep::CardSelected, object);
///
/// Without a controller no lesson runs, and its static functions do nothing.
class MenuTutorialController : public SceneSingleton<MenuTutorialController> {
public:
    /// Loads the lessons and begins those of the start. Call it once both the content and the player's saves are there.
    void Initialize();
    void Initialize(std::vector<std::shared_ptr<const TutorialDB>> tutorials);
    static bool IsInitialized() { return Available() && Instance()->isInitialized; }

    // ------------------------------------------------ what happens

    static void Raise(TriggerTiming timing, const ScriptParams& timingParams = {});
    static void CheckContinueAction(MenuTutorialStep action, engine::SceneObject* window = nullptr);
    /// The menu is open, and nothing that it brought along covers it any more. Counts once for each menu.
    static void CheckStandardMenu();

    // ------------------------------------------------ questions

    static bool TutorialRunning() { return !ActiveTutorials().empty(); }
    static bool VisualTutorialRunning();
    static bool WaitingForUsername();
    /// In the order in which they began.
    static std::vector<std::shared_ptr<MenuTutorial>> ActiveTutorials();
    const std::vector<std::shared_ptr<const TutorialDB>>& AllTutorials() const { return allTutorials; }
    static bool IsInMenu();

    /// The loading screen is to stay, and hide the menu through which the first duel starts.
    inline static bool DDOLFlagged = false;

    inline static engine::Event<MenuTutorialStep, engine::SceneObject* /*window*/> onAction;
    inline static engine::Event<> onVisualStep;
    /// The lessons have had their turn in this menu: one of them may want a tutorial match now.
    inline static engine::Event<> onMenuChecked;
    /// Lessons were ended from outside: nothing that they have shown may stay.
    inline static engine::Event<> onClearUIElements;
    /// Nor may what they have kept back: the menu has to begin anew.
    inline static engine::Event<> onPagesFreed;

    // ------------------------------------------------ skipping

    /// Each running lesson goes on with its next section.
    void SkipCurrentStep();
    void SkipActiveTutorials();
    void SkipAllTutorials();
    /// Marks the lessons for newcomers as done, without their gifts: for who has played before, or begins anew.
    void SkipTutorialsOnReset();
    /// Ends the running lessons, and leaves their progress.
    void ClearActiveTutorials();
    /// The same for those that show something. They begin again in the next menu.
    void CancelVisualTutorials();

    static void StoreProgress(const std::string& id, int step);
    /// For a record that an old version has written on another device.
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
    std::vector<std::shared_ptr<MenuTutorial>> activeTutorials; ///< With those that have ended in this frame.
    bool isInitialized = false;
    bool isMenuCheckPending = false, isBackFromMatch = false;
};
