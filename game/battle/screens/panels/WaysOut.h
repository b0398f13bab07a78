#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// The buttons that leave a match which isn't settled.
class WaysOut : public engine::Component {
public:
    std::string nextLevelName = "StandardMenu"; ///< The scene that follows this one.

    void NextLevel();
    /// The same match from its beginning, with nothing at stake.
    void RestartLevel();
    void MainMenu();

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
