/*
 * Moves a running game through time and checks what reacts to it. The first two tests shift the
 * date at once through NbGameManager::advancingDays, then let the game run so that the calendar
 * and the countdown label can notice. The last one times service calls whose routines belong to a
 * window.
 */
#include "game/core/time/Calendar.h"
#include "engine/ui/Label.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/core/utilities/CallService.h"
#include "game/ui/widgets/CountdownLabel.h"
#include "services/content/ContentHost.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using engine::DateTime;

TEST(Calendar, ReportsEachJumpOnce) {
    GameDriver game({.utcTicks = DateTime::Of(2027, 12, 30, 23, 59, 50).ticks}); // a Thursday
    game.StartGame();
    std::string heard;
    Calendar::onNewDay.Subscribe(&game, [&] { heard += "d"; });
    Calendar::onNewWeek.Subscribe(&game, [&] { heard += "w"; });
    Calendar::onNewSeason.Subscribe(&game, [&] { heard += "s"; });
    EXPECT_EQ(Calendar::NextSeason(), DateTime::Of(2028, 1, 1));
    game.Wait(11);
    EXPECT_EQ(heard, "d");

    // From Friday, December 31, the leaps reach January 1, Sunday and Monday, January 3, where a
    // week starts. Going 40 days back to November 24 counts as a change too, and 100 days onward
    // still give one event of each kind.
    const std::pair<int, const char*> leaps[] = {{1, "ds"}, {1, "d"}, {1, "dw"}, {-40, "dws"}, {100, "dws"}};
    for (const auto& [days, expected] : leaps) {
        heard.clear();
        NbGameManager::advancingDays += days;
        game.PlayFrames(2);
        EXPECT_EQ(heard, expected) << days;
    }
}

TEST(Calendar, LabelCountsDownInPlayersLanguage) {
    GameDriver game;
    game.StartGame();
    game.Wait(1);
    engine::SceneObject& object = *engine::SceneObject::Create("Countdown");
    engine::SceneManager::Keep(object); // changing the language reloads the menu
    const engine::Label& label = *object.AddComponent<engine::Label>();
    CountdownLabel& countdown = *object.AddComponent<CountdownLabel>();
    int ends = 0;
    countdown.onEnded.Subscribe(&game, [&] { ++ends; });

    countdown.CountTo(NbGameManager::GetUtcNow().AddHours(50.5));
    EXPECT_EQ(label.Text(), "2d 2h");
    LocalizationManager::SetLocalizedLanguage("ZH");
    // Of 2 days and 2:30 hours, about 2:29:59 are left after this, hence 29 minutes.
    NbGameManager::advancingDays += 2;
    game.Wait(1);
    EXPECT_EQ(label.Text(), "2小时 29分");
    NbGameManager::advancingDays += 1;
    game.Wait(3);
    EXPECT_EQ(label.Text(), "0分 0秒");
    EXPECT_EQ(ends, 1);
}

TEST(CallService, TimesOutAndSkipsClosedWindows) {
    GameDriver game;
    game.StartGame();
    game.Wait(1);
    services::ContentHost::Instance().faults.delaySeconds = 3;
    std::vector<std::string> answers;
    const auto ask = [](float seconds, std::vector<std::string>* answers) -> engine::Routine {
        const auto file = co_await CallService(seconds, &services::ContentHost::Get, "nothing");
        answers->push_back(file.error);
    };
    auto* window = engine::SceneObject::Create("Window")->AddComponent<engine::Label>();
    // Answers take 3 seconds: the first call gives up after 1, and the second loses its window
    // after 2, which ends its routine unanswered.
    window->StartRoutine(ask(1, &answers));
    window->StartRoutine(ask(10, &answers));
    game.Wait(2);
    engine::Destroy(window->object);
    game.Wait(10);
    EXPECT_EQ(answers, std::vector<std::string>{"no answer"});
}
