#pragma once

#include "game/battle/match/TutorialStep.h"
#include "game/battle/waves/Wave.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/tutorial/scripts/DialogDB.h"

#include <deque>

namespace TDCore {
struct TowerContract;
}
class TutorialCoach;
class TutorialDialogController;

/// Lets a dialog control a tutorial match. It stores what the dialog's events have arranged, and makes the match follow
/// it. In any other match, it does nothing.
class TutorialController : public SceneSingleton<TutorialController> {
public:
    enum class Tutorials { Main, Coop, Test, Unset };

    /// There is no older tutorial to switch off, so nothing reads this.
    static constexpr bool DISABLE_OLD_TUTORIAL = true;
    /// If true, the next tutorial match plays the testers' dialog.
    inline static bool runTestTutorial = false;

    Tutorials currentTutorial = Tutorials::Unset;
    int TutorialStep = 0; ///< The progress according to the script, reported if the player skips the tutorial.

    // ------------------------------------------------ the boards

    bool preventMerging = false;
    std::vector<int> mergeExceptions; ///< If not empty, only the towers on these nodes can be dragged.
    bool MergeAllowed(int node) const;

    struct QueuedBuild {
        int deckIndex = 0, node = -1;
    };
    std::deque<QueuedBuild> buildQueue; ///< What the player's next taps on the build button create.
    /// Deck slots for the results of the player's next merges. The opponent's merges use them up, too.
    std::deque<int> mergeQueue;

    // ------------------------------------------------ the waves

    std::vector<TDCore::Wave> tutorialWaves;
    glm::vec3 lastCreepDeathPos{0};
    /// Spawns the creeps of this wave.
    void SpawnWave(const TDCore::Wave& wave);
    void StartRegularWaves(bool setBoss);

    /// Asks the player whether to skip the tutorial, and skips it if they agree.
    void SkipTutorial();

    TutorialDialogController& Dialog() const;
    TutorialCoach& Coach() const;

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Init();
    void StartTutorial(Tutorials tutorial, DialogDB dialog);
    void TakeOverBoards();
    void TutorialActionTaken(TDCore::TutorialStep step);
    int ChooseCard(bool isPurchase);
    void ChooseNode(TDCore::TowerContract& contract);
    engine::Routine SpawnSubWave(TDCore::SubWave subWave);
    void SkipConfirmed();

    engine::Ref<TutorialDialogController> dialogController;
    engine::Ref<TutorialCoach> coach;
    bool regularWavesRun = false;
};
