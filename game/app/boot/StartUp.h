#pragma once

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "game/core/LoadingStage.h"
#include "game/liveops/ConsentFlow.h"

#include <memory>

namespace engine {
class SceneLoad;
}

/// Takes the game from the loading screen to the open menu, one stage after another. Most services that are slow or
/// fail only delay the start. If something essential is missing, the start ends with a screen that tells the player
/// what they can do.
class StartUp : public engine::Component {
public:
    std::string nextLevelName = "StandardMenu";
    /// If true, a sign-in that gets no answer is repeated while start-up waits for it.
    bool enableAuthSignInRetry = false;

    /// Raised when the jobs from `NbGameManager::WaitFor` have ended or taken too long, right before the menu opens.
    static engine::Event<> onJobsFinished;

    /// Opens a scene as soon as it is loaded.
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
