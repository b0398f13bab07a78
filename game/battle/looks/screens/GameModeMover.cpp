#include "engine/ui/RectTransform.h"
#include "game/battle/match/GameController.h"

namespace TDCore {

/// Gives a part of the HUD one position in duels and another in co-op, or hides it in one of them.
class GameModeMover : public engine::Component {
public:
    glm::vec2 pvpPosition{0}, coopPosition{0};
    bool pvpActive = true, coopActive = true;

    void OnStart() override {
        const bool isCoop = GameController::IsCoopGame();
        engine::RectTransform::Of(*object).SetAnchoredPosition(isCoop ? coopPosition : pvpPosition);
        object->SetActive(isCoop ? coopActive : pvpActive);
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("pvpPosition", pvpPosition)("coopPosition", coopPosition)("pvpActive", pvpActive);
        f("coopActive", coopActive);
    }
};

static const engine::Registered<GameModeMover> registeredGameModeMover;

} // namespace TDCore
