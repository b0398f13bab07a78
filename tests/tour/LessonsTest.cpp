/*
 * Plays the lessons of the tutorial in four languages with a Newcomer, who does what the game asks
 * for. Each new sight on the way calls the guide, which checks the screen and collects the faults
 * until the end.
 */
#include "engine/window/Window.h"
#include "game/battle/match/GameControl.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/persistence/record/fields/TutorialProgress.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/framework/NbModal.h"
#include "tests/tour/Guide.h"
#include "tests/tutorial/Newcomer.h"

#include <gtest/gtest.h>

namespace {

/// This tour has no list of sights: it looks at whatever the lessons show to a newcomer.
class LessonTour : public testing::TestWithParam<int> {};

TEST_P(LessonTour, FitsAndIsTranslated) {
    engine::Window::SetSize(Guide::defaultSize);
    GameDriver game;
    Guide guide(game);
    guide.SpeakLanguage(GetParam());
    Newcomer newcomer(game);
    // The counter lives in the lambda and numbers the sights from "lesson-01" on, so that their
    // pictures get different names.
    newcomer.onSight = [&, sight = 0]() mutable { guide.CheckScreen(fmt::format("lesson-{:02}", ++sight)); };

    const auto isAtHome = [] {
        return MenuTutorialController::IsInMenu() && !OverrideFader::IsRunning() && !NbModal::ModalOpen();
    };
    // Progress alone isn't enough: the tap on the co-op button needs a menu without a fade or a
    // popup above it.
    const auto hasHadAll = [&] { return Newcomer::Progress("tut3complete") == TutorialProgress::done && isAtHome(); };
    newcomer.FollowUntil(hasHadAll, 900, "the whole menu");
    game.Wait(1);
    game.Tap("Modes/Coop");
    newcomer.FollowUntil(TDCore::GameControl::IsGameOver, 180, "the end of the co-op lesson");
    newcomer.FollowUntil(isAtHome, 60, "the menu");
    guide.Report();
}

INSTANTIATE_TEST_SUITE_P(Languages, LessonTour, testing::Range(0, 4));

} // namespace
