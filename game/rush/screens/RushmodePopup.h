#pragma once

#include "engine/scene/Component.h"

struct RushModeConfig;

/// Invites the player to a rush. The host of `NbRushModeController` starts it on `OnRushModeStart`.
class RushmodePopup : public engine::Component {
public:
    inline static engine::Event<> OnRushModeStart;

    void Show(const RushModeConfig& config);
    void OnStartPressed();

    void Describe(engine::Fields& f) override;
};
