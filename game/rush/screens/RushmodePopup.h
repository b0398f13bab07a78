#pragma once

#include "engine/scene/Component.h"

struct RushModeConfig;

/// Offers a rush. Its host listens, and starts it.
class RushmodePopup : public engine::Component {
public:
    inline static engine::Event<> OnRushModeStart;

    void Show(const RushModeConfig& config);
    void OnStartPressed();

    void Describe(engine::Fields& f) override;
};
