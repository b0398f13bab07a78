#pragma once

#include "engine/scene/Component.h"

/// The home page's button for the trophy road. It shows the progress in the player's arena, the next reward on the way,
/// and the next arena at the end.
class ArenaRoadDisplay : public engine::Component {
public:
    void UpdateDisplay();
    void OnArenaDisplayClick();
    /// Raised when the button is tapped while the trophy road is switched off. It then leads to the arenas.
    inline static engine::Event<> onArenasRequested;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
