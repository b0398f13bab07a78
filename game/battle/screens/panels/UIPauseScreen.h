#pragma once

#include "game/battle/screens/kit/UIScreen.h"

namespace TDCore {

/// Pauses the match until the player continues, restarts or leaves it.
class UIPauseScreen : public UIScreen {
public:
    void Show();
    void Hide();

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
