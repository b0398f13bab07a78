#include "tests/events/EventsGame.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/window/Window.h"
#include "game/battle/match/GameControl.h"
#include "game/core/NbGameManager.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/ScreenCheck.h"

void EventsGame::SetUp() {
    engine::Window::SetSize({540, 960});
    game.StartGame();
    game.Wait(1);
    game.Tap("TabBar/EventsTab");
    game.Wait(1);
}

EventRun EventsGame::RunOf(EventID type) {
    for (const SpecialEventInfo& event : SpecialEventsDataHandler::Listed())
        if (event.eventTypeID == type) return EventRun(event);
    throw std::runtime_error("No such event is listed");
}

void EventsGame::Count(EventID type, bool isWon) {
    Record().OnSpecialEventGameStart(type);
    Record().OnSpecialEventGameOver(type, isWon);
}

void EventsGame::MoveClockTo(engine::DateTime time) {
    engine::Clock::AdvanceForTest(time.SecondsSince(NbGameManager::GetUtcNow()));
    game.Wait(1.1);
}

void EventsGame::TapOnPage(const std::string& path) {
    game.PlayFrames(2);
    auto& list = game.Get<engine::ScrollView>("EventsPage/List");
    const float y = list.content->ScreenToLocal(engine::RectTransform::Of(game.Find(path)).ScreenRect().Center()).y;
    const float fromBottom = y - list.content->LocalRect().min.y - list.Viewport().Height() / 4;
    list.SetNormalizedPosition(1, std::clamp(fromBottom / list.ScrollableLength().y, 0.0f, 1.0f));
    game.PlayFrames(2);
    game.Tap(path);
    game.Wait(0.6);
}

void EventsGame::Answer(const char* button) {
    NbPlayTests::ClickButtonWithText(game, button);
    game.Wait(0.6);
}

bool EventsGame::Shows(const std::string& path) const {
    const engine::SceneObject* part = game.Find("EventsPage/List/Content").Find(path);
    return part != nullptr && part->IsActive();
}

void EventsGame::AwaitMatch() { game.WaitUntil(TDCore::GameControl::HasGameStarted, 90, "the match"); }

void EventsGame::EndMatch(MatchResult result) {
    TDCore::GameControl::EndGame(result);
    game.Wait(7);
    CheckScreen("results", "Rewards");
    game.Tap("Options/Continue");
    game.WaitUntil(StandardUIController::MainMenuActive, 20, "the menu");
    game.Wait(2);
}

void EventsGame::CheckScreen(const std::string& name, const std::string& part) {
    game.PlayFrames(2);
    if (const char* folder = std::getenv("KORVANE_PICTURES"))
        game.SavePicture(std::filesystem::path(folder) / (name + ".png"));
    ScreenCheck check;
    check.CheckScreen(name, &game.Find(part));
    EXPECT_EQ(check.faults, std::set<std::string>());
}
