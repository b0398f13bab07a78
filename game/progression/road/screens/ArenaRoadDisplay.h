#pragma once

#include "engine/scene/Component.h"

/// The home page's button for the trophy road. It can show the next reward and the next arena.
class ArenaRoadDisplay : public engine::Component {
public:
    void UpdateDisplay();
    void OnArenaDisplayClick();
    /// Raised when the button is tapped while the trophy road is switched off. It then leads to the arenas.
    inline static engine::Event<> onArenasRequested;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
