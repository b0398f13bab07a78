#pragma once

#include "engine/scene/Component.h"
#include "game/battle/match/stakes/Boosts.h"

/// A menu button that starts a match. It shows a mark while its mode is boosted.
class GameModeButton : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Boosts::BoostMode Mode() const { return isPVP ? Boosts::BoostMode::PVP : Boosts::BoostMode::Coop; }
    void ShowBoostVisuals(Boosts::BoostMode mode, bool show);

    bool isPVP = true;
    engine::Ref<engine::SceneObject> boostedVisuals;
};
