#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"

/// Shows a sign while the other player is disconnected, because the message about this soon disappears.
class OpponentAwaySign : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("plate", plate)("avatar", avatar);
    }

    void OnCreate() override { SetEnabled(GameController::IsMultiplayerGame()); }

    void OnUpdate() override {
        if (TDCore::GameControl::IsGameOver()) return; // leaving is normal then
        const bool isAway = GameController::IsPartnerAway();
        plate->SetActive(isAway);
        avatar->greyscale = isAway;
    }

private:
    engine::Ref<engine::SceneObject> plate;
    engine::Ref<engine::Image> avatar;
};

static const engine::Registered<OpponentAwaySign> registeredOpponentAwaySign;
