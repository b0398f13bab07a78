/*
 * Lists the linked apps as buttons, built once when the window starts, so apps added later don't
 * appear in it. Tapping a button leads to its app, and touches are also passed on for as long as
 * the window is open.
 */
#include "engine/input/Input.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "game/ads/GameLinking.h"

/// Adds a button for each of our other apps to its object.
class CrossPromotion : public engine::Component {
public:
    void OnStart() override {
        for (const auto& [game, link] : GameLinking::AppDict) {
            engine::SceneObject* button = engine::Instantiate(engine::Layout::Template("ui/SecondaryButton"), object);
            button->GetComponentInChildren<engine::Label>()->SetText(link.AppName);
            // Captures `game` by copy, because the click comes long after the loop has ended.
            button->GetComponent<engine::Button>()->onClick.Subscribe(this,
                                                                      [game] { GameLinking::ToGame(game, "xpromo"); });
        }
    }

    void OnUpdate() override {
        // Runs on every frame while the pointer is held, wherever it is, not just once per tap.
        if (!engine::Input::IsPointerHeld()) return;
        const glm::vec2 touch = engine::Input::PointerPosition();
        GameLinking::HandleTouch(touch.x, touch.y);
    }
};

static const engine::Registered<CrossPromotion> registeredCrossPromotion;
