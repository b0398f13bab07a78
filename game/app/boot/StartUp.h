#pragma once

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "game/core/LoadingStage.h"
#include "game/liveops/ConsentFlow.h"

#include <memory>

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

    /// All jobs of `NbGameManager::WaitFor` have ended, and the menu is about to open.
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
};
