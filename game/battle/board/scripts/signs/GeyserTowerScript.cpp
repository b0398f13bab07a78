#include "game/battle/board/UnitTower.h"
#include "game/battle/board/effects/LeylineController.h"

namespace TDCore {

/// Shows a leyline tower's state: asleep if its node isn't marked, blazing if all marked nodes have leyline towers.
class GeyserTowerScript : public AbstractTowerScript {
public:
    void OnAwake() override { LeylineController::onLeylineStateE.Subscribe(this, &GeyserTowerScript::Show); }

private:
    void Show(UnitTower& leyline, LeylineController::State state) {
        using enum TowerSign::State;
        if (&leyline == tower) Sign().state = std::array{Asleep, Lit, Blazing}.at(static_cast<std::size_t>(state));
    }
};

static const engine::Registered<GeyserTowerScript> registeredGeyserTowerScript;

} // namespace TDCore
