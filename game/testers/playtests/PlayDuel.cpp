/*
 * Plays one duel from the menu and back as an automated test. The routine presses a button, waits
 * for the state that this should lead to, and then goes on, so each step relies on the one before.
 */
#include "game/testers/playtests/PlayDuel.h"

#include "engine/scene/Scene.h"
#include "game/battle/match/GameControl.h"
#include "game/core/texts/LocText.h"
#include "game/testers/playtests/Screen.h"
#include "game/testers/playtests/Utils.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/shell/StandardUIController.h"

namespace NbPlayTests {

// Returns nullptr both for a missing object and for one without an NbButton. The caller passes the
// path along with the result, so the button can still be named.
static NbButton* ButtonNamed(const char* path) {
    const engine::SceneObject* object = engine::SceneManager::FindObject(path);
    return object != nullptr ? object->GetComponent<NbButton>() : nullptr;
}

engine::Routine PlayDuel() {
    using TDCore::GameControl;
    constexpr int secondsForAScene = 60;
    constexpr float speed = 8;

    Utils::Click(ButtonNamed("Battle/Start"), "Battle/Start");
    co_await WaitFor(&GameControl::IsGamePlaying, secondsForAScene, [] { return "The duel hasn't started"; });
    Utils::Click(ButtonNamed("BuildKey"), "BuildKey");
    Utils::SetTimeScale(speed);
    co_await WaitFor(&GameControl::IsGameOver); // a single tower can't stop the creeps for long
    // Normal speed returns before the check, so a failed assertion can't leave the game running
    // eight times as fast.
    Utils::SetTimeScale(1);
    // The duel is meant to be lost, so a win counts as the failure.
    Utils::NbAssert(!GameControl::HasPlayerWon(), "A single tower has won the duel");

    // The caption comes from the game's texts, so the search isn't tied to one language. The
    // lambda keeps its own copy.
    const std::string continueText = LocText("txtContinue").Get();
    const std::function<bool()> canContinue = [continueText] {
        const NbButton* button = FindButtonWithText(continueText);
        // Existing isn't enough: the button must also be touchable before the routine clicks it.
        return button != nullptr && CanBeTouched(*button);
    };
    co_await WaitFor(canContinue, secondsForAScene, [] { return "The result screen has no button to continue"; });
    Utils::ClickButtonWithText(continueText);
    co_await WaitFor(&StandardUIController::MainMenuActive, secondsForAScene, [] { return "The menu hasn't opened"; });
}

} // namespace NbPlayTests
