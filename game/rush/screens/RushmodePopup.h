#pragma once

#include "engine/scene/Component.h"

struct RushModeConfig;

/// Invites the player to a rush. Raises `OnRushModeStart` if the player accepts, but doesn't start the rush itself.
class RushmodePopup : public engine::Component {
public:
    inline static engine::Event<> OnRushModeStart;

    void Show(const RushModeConfig& config);
    void OnStartPressed();

    void Describe(engine::Fields& f) override;
};
