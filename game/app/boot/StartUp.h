#pragma once

#include "engine/core/Routine.h"
#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "game/core/LoadingStage.h"
#include "game/liveops/ConsentFlow.h"

#include <memory>
#include <vector>

namespace engine {
class SceneLoad;
}

/// Carries the game from the first frame to the open menu, one stage after the other. A service that is late, fails or
/// never answers costs the start a few seconds at most. What the game can't do without ends it in a screen that says
/// what the player can do.
class StartUp : public engine::Component {
public:
    std::string nextLevelName = "StandardMenu";
    bool enableAuthSignInRetry = false; ///< A sign-in without an answer is repeated while the start waits for it.

    /// The menu opens only once this job has ended, well or not. One that takes too long is told, and left behind.
    static void WaitFor(std::shared_ptr<engine::Task> job);
    /// All jobs have ended, and the menu is about to open.
    static engine::Event<> onJobsFinished;

    /// Opens a scene as soon as it is loaded. A start that was still being measured ends here.
    static engine::Routine LoadALevel(std::string scene);

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    engine::Routine Run();
    engine::Routine TakeStages();
    void Enter(LoadingStage stage);

    engine::Routine CheckCloud();
    engine::Routine CheckConnection();
    engine::Routine SignIn();
    engine::Routine LoadSaves();
    engine::Routine OpenMenu();
    engine::Routine StartPurchases();

    ConsentFlow consent;
    std::shared_ptr<engine::SceneLoad> menu;
    bool cloudAnswered = false;
    inline static std::vector<std::shared_ptr<engine::Task>> jobs;
};
