/*
 * Queues work for the main thread and plays frames by hand to see when it runs. The fixture puts a
 * MainThreadDispatcher into the game before each test; actions and continuations then append words
 * to told, so its text shows both what ran and in which order. The static Enqueue needs no
 * reference to the component.
 */
#include "game/core/MainThreadDispatcher.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Dispatcher : testing::Test {
    GameDriver game;
    std::string told;
    std::function<void()> Tell(const char* word) {
        return [this, word] { told += word; };
    }
    void SetUp() override {
        SceneObject::Create("Dispatcher")->AddComponent<MainThreadDispatcher>();
        game.PlayFrames();
    }
};

TEST_F(Dispatcher, RunsQueuedActionsInOrder) {
    MainThreadDispatcher::Enqueue([this] {
        told += "a";
        // Queued while the queue is being worked off, so it has to wait for the next frame.
        MainThreadDispatcher::Enqueue(Tell("later"));
    });
    MainThreadDispatcher::Enqueue(Tell("b"));
    game.PlayFrames();
    EXPECT_EQ(told, "ab");
    game.PlayFrames();
    EXPECT_EQ(told, "ablater");
}

TEST_F(Dispatcher, FailureDoesntStopOthers) {
    game.ExpectError("Exception occurred in MainThreadDispatcher:\n  Error Message: broken");
    game.ExpectError("broken");
    MainThreadDispatcher::Enqueue([] { throw std::runtime_error("broken"); });
    MainThreadDispatcher::Enqueue(Tell("next"));
    game.PlayFrames();
    EXPECT_EQ(told, "next");
}

TEST_F(Dispatcher, InvalidOperationDelaysOnlyActions) {
    game.ExpectError("Exception occurred in MainThreadDispatcher");
    MainThreadDispatcher::Enqueue([] { throw InvalidOperation("empty"); });
    // Put off to the second frame by the exception before it, while the finished task's
    // continuation doesn't wait.
    MainThreadDispatcher::Enqueue(Tell("action"));
    const auto task = Task::Open();
    task->Complete();
    NbTaskExtensions::ThenOnMain(task, [this](const Task&) { told += "task "; });
    game.PlayFrames(2);
    EXPECT_EQ(told, "task action");
}

TEST_F(Dispatcher, ContinuesFailedAndFinishedTasks) {
    const auto failing = Task::Open(), working = Task::Open();
    const auto tell = [this](const Task& task) { told += task.Succeeded() ? "+" : "-"; };
    NbTaskExtensions::ThenOnMain(failing, tell);
    NbTaskExtensions::ThenOnMain(working, tell);
    game.PlayFrames(3);
    EXPECT_EQ(told, "");
    // Completed first, yet told last: within a frame, continuations run in the order of the
    // ThenOnMain calls, and a failed task gets its turn as well.
    working->Complete();
    failing->Fail(std::make_exception_ptr(std::runtime_error("no")));
    game.PlayFrames();
    EXPECT_EQ(told, "-+");
}

TEST_F(Dispatcher, SecondInstanceDestroysItself) {
    SceneObject::Create("Second")->AddComponent<MainThreadDispatcher>();
    game.PlayFrames();
    EXPECT_EQ(SceneManager::FindObject("Second"), nullptr);
    MainThreadDispatcher::Enqueue(Tell("delayed"), 1);
    game.Wait(0.9);
    EXPECT_EQ(told, "");
    game.Wait(0.2);
    EXPECT_EQ(told, "delayed");
}

} // namespace
