/*
 * Tries the lines of the testers' panel in the menu and in a bot match, so that a new option or
 * action is covered without a test of its own. `UseEveryLine` first shows all lines and then
 * presses the actions, while its caller supplies the way back to the right place. Two smaller
 * tests check the names and the reading of options before a game has started.
 */
#include "game/core/NbGameManager.h"
#include "game/testers/match/TestedFight.h"
#include "game/testers/panel/OptionRow.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/testers/TestersGame.h"

#include <gtest/gtest.h>
#include <set>

namespace {

/// These actions exist to cause errors, so they are pressed last.
const std::set<std::string_view> provokeErrors{"MessUpMyInventory", "SpamUncaughtExceptions"};

/// Uses every line of the testers' panel that doesn't end the game. `comeBack` returns to the place under test if an
/// action has left it.
void UseEveryLine(TestersGame& game, const std::function<void()>& comeBack) {
    NbGameManager::settings.anrDetectorConfig.anrThresholdMs = 200; // a provoked stall takes real time
    comeBack();
    game.PressKey(engine::Key::F12);
    engine::SceneObject& rows = game.Find("Lines/Content");
    for (const testers::Line* line : SROptions::Lines()) {
        SCOPED_TRACE(line->name);
        OptionRow::Add(*line, rows);
        const auto* option = dynamic_cast<const testers::Option*>(line);
        // Writing back the value just read runs the getter and the setter, but asks for no new
        // value.
        if (option != nullptr && !option->IsReadOnly()) option->Set(option->Get());
        game.PlayFrames();
        engine::Destroy(rows.Children().back());
    }
    TestersPanel::Instance()->SetOpen(false);

    // Actions may leave the scene or the match, so they come after the rows are done, and each one
    // starts with `comeBack`.
    for (const testers::Line* line : SROptions::Lines()) {
        const auto* action = dynamic_cast<const testers::Action*>(line);
        if (action == nullptr || action->details.ends || provokeErrors.contains(action->name)) continue;
        SCOPED_TRACE(action->name);
        comeBack();
        action->Press();
        game.Wait(0.5);
    }
    comeBack();
    // Errors are tolerated only from here on, so that one caused by an earlier line still counts.
    game.TolerateErrors();
    for (const std::string_view name : provokeErrors) SROptions::Press(name);
    game.Wait(1);
}

TEST(AllOptions, HaveUniqueNames) {
    std::set<std::string_view> names;
    // `SROptions` finds a line by its name, so two lines with one name couldn't be told apart.
    // `insert` reports a duplicate with `second` being false.
    for (const testers::Line* line : SROptions::Lines()) EXPECT_TRUE(names.insert(line->name).second) << line->name;
}

TEST(AllOptions, WorkInMenu) {
    TestersGame game({.frameSeconds = 0.1});
    UseEveryLine(game, [&] {
        if (!StandardUIController::MainMenuActive()) game.LoadScene("StandardMenu");
    });
}

TEST(AllOptions, WorkInBotMatch) {
    TestersGame game({.frameSeconds = 0.1});
    UseEveryLine(game, [&] {
        if (!TestedFight::MayChange()) game.EnterBotMatch();
    });
}

TEST(AllOptions, CanBeReadBeforeStart) {
    // A plain `GameDriver` that hasn't started the game: getters must cope without a player or a
    // match.
    GameDriver game;
    for (const testers::Line* line : SROptions::Lines())
        if (const auto* option = dynamic_cast<const testers::Option*>(line)) option->Get();
    EXPECT_EQ(SROptions::Get<std::string>("commitHash"), "Loading.");
}

} // namespace
