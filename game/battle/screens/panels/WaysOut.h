#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// The buttons for leaving a match that has nothing at stake.
class WaysOut : public engine::Component {
public:
    std::string nextLevelName = "StandardMenu"; ///< The scene that `NextLevel` loads.

    void NextLevel();
    /// Starts the same match from the beginning, with nothing at stake.
    void RestartLevel();
    void MainMenu();

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
