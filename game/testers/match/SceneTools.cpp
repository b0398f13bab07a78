#include "engine/scene/Layout.h"
#include "engine/scene/Scene.h"
#include "game/battle/looks/theme/ThemeController.h"
#include "game/menu/Backdrop.h"
#include "game/testers/match/MarketingDebug.h"

/// Adds the testers' tools to each match and each menu, so that the scenes of a player's game don't contain them.
class SceneTools : public engine::Component {
public:
    void OnCreate() override { engine::SceneManager::onSceneLoaded.Subscribe(this, &SceneTools::OnSceneLoaded); }

private:
    void OnSceneLoaded(engine::Scene&) {
        if (TDCore::ThemeController::Available()) {
            engine::SceneObject& tools = *engine::Instantiate(engine::Layout::Template("testers/MatchTools"));
            tools.name = "MatchTools";
            tools.GetComponent<MarketingDebug>()->disableObjects = {TDCore::ThemeController::Instance()->object};
        } else if (const auto* backdrop = engine::SceneManager::FindFirst<Backdrop>()) {
            backdrop->object->AddComponent<MarketingDebug>()->DebugBGParent = backdrop->object;
        }
    }
};

static const engine::Registered<SceneTools> registeredSceneTools;
