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

/// Lets a dialog take the lead in a tutorial match. It holds what the dialog's events have arranged, and answers the
/// match's questions from that. In any other match it does nothing.
class TutorialController : public SceneSingleton<TutorialController> {
public:
    enum class Tutorials { Main, Coop, Test, Unset };

    /// The HUD has no hints of its own, and hears no step: the dialogs have taken their place.
    static constexpr bool DISABLE_OLD_TUTORIAL = true;
    /// The next tutorial match plays the testers' dialog.
    inline static bool runTestTutorial = false;

    Tutorials currentTutorial = Tutorials::Unset;
    int TutorialStep = 0; ///< How far the script says that it is, for the report of a skip.

    // ------------------------------------------------ the boards

    bool preventMerging = false;
    std::vector<int> mergeExceptions; ///< While there are any, only the towers on these nodes can be dragged.
    bool MergeAllowed(int node) const;

    struct QueuedBuild {
        int deckIndex = 0, node = -1;
    };
    std::deque<QueuedBuild> buildQueue; ///< What the player's next taps on the build button bring.
    std::deque<int> mergeQueue;         ///< Places in the deck, for the next merges on either board.

    // ------------------------------------------------ the waves

    std::vector<TDCore::Wave> tutorialWaves;
    glm::vec3 lastCreepDeathPos{0};
    /// Its creeps come as they are written, and no other wave follows by itself.
    void SpawnWave(const TDCore::Wave& wave);
    void StartRegularWaves(bool setBoss);

    /// Asks first.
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
