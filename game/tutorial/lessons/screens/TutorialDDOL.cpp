#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"
#include "game/core/scenes/LoadingCover.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/core/texts/LocText.h"
#include "game/tutorial/lessons/MenuTutorialController.h"

/// Keeps the loading screen over the first menu, if a lesson asks for it, until the first duel has loaded. This way,
/// newcomers go straight into the duel.
class TutorialDDOL : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("LoadingText", LoadingText)("ProgressBar", ProgressBar);
    }

    void OnLateUpdate() override {
        if (isOverMenu) Show();
        if (!std::exchange(MenuTutorialController::DDOLFlagged, false)) return;
        engine::SceneManager::Keep(*object);
        engine::SceneManager::onSceneLoaded.Subscribe(this, &TutorialDDOL::OnSceneLoaded);
    }

    void OnDestroy() override {
        if (async) async->allowActivation = true;
    }

private:
    void Show() {
        constexpr int aboveTheOverlay = 10'001;
        if (OverrideFader::IsRunning()) GetComponent<engine::Canvas>()->order = aboveTheOverlay;
        LoadingText->SetText(LocText("txtSettingUpGame").Get());
        ProgressBar->SetValueSilently(async ? async->Progress() : 0); // replaces the value from the start-up screen
    }

    /// Changing the scene takes a single long frame. A short delay before it lets the player see the bar nearly full.
    void LoadAScene(const std::shared_ptr<engine::SceneLoad>& load) {
        async = load;
        load->allowActivation = false;
        CallLaterInRealTime(0.1f, [load] { load->allowActivation = true; });
    }

    void OnSceneLoaded(engine::Scene&) {
        constexpr int aboveTheMenu = 800;
        constexpr float longestStay = 10; // in case the script doesn't start a match after all
        engine::SceneManager::onSceneLoaded.Unsubscribe(this);
        if (!MenuTutorialController::TutorialRunning()) return engine::Destroy(object);
        engine::SceneManager::GiveBack(*object);
        GetComponent<engine::Canvas>()->order = aboveTheMenu;
        isOverMenu = true;
        LoadingCover::onLoad.Subscribe(this, &TutorialDDOL::LoadAScene);
        CallLaterInRealTime(longestStay, [this] { engine::Destroy(object); });
    }

    engine::Ref<engine::Label> LoadingText;
    engine::Ref<engine::Slider> ProgressBar;
    std::shared_ptr<engine::SceneLoad> async; ///< nullptr until a scene is being loaded.
    bool isOverMenu = false;
};

static const engine::Registered<TutorialDDOL> registeredTutorialDDOL;
