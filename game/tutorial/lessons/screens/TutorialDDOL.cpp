#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/core/texts/LocText.h"
#include "game/tutorial/lessons/MenuTutorialController.h"

/// Keeps the loading screen over the first menu when a lesson asks for it: a newcomer goes straight into his duel.
class TutorialDDOL : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("LoadingText", LoadingText);
    }

    void OnLateUpdate() override {
        if (isOverMenu) LoadingText->SetText(LocText("txtSettingUpGame").Get());
        if (!std::exchange(MenuTutorialController::DDOLFlagged, false)) return;
        engine::SceneManager::Keep(*object);
        engine::SceneManager::onSceneLoaded.Subscribe(this, &TutorialDDOL::OnSceneLoaded);
    }

private:
    void OnSceneLoaded(engine::Scene&) {
        constexpr int aboveTheMenu = 800;
        constexpr float longestStay = 10; // a script may have asked for it, and then for no match
        engine::SceneManager::onSceneLoaded.Unsubscribe(this);
        if (!MenuTutorialController::TutorialRunning()) return engine::Destroy(object);
        engine::SceneManager::GiveBack(*object);
        GetComponent<engine::Canvas>()->order = aboveTheMenu;
        isOverMenu = true;
        CallLaterInRealTime(longestStay, [this] { engine::Destroy(object); });
    }

    engine::Ref<engine::Label> LoadingText;
    bool isOverMenu = false;
};

static const engine::Registered<TutorialDDOL> registeredTutorialDDOL;
