#pragma once

#include "engine/scene/Component.h"

/// The home page's button to the trophy road. On the bar of the player's arena stands the next reward, and at its end
/// the next arena.
class ArenaRoadDisplay : public engine::Component {
public:
    void UpdateDisplay();
    void OnArenaDisplayClick();
    /// The road is switched off: its button leads to the arenas.
    inline static engine::Event<> onArenasRequested;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
