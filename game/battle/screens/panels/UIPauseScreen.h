#pragma once

#include "game/battle/screens/kit/UIScreen.h"

namespace TDCore {

/// Stops the time until the player goes on, begins anew or leaves.
class UIPauseScreen : public UIScreen {
public:
    void Show();
    void Hide();

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
