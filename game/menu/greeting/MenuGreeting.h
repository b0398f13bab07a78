#pragma once

#include "engine/scene/Component.h"

/// Runs the features' start-up checks in the menu.
class MenuGreeting : public engine::Component {
public:
    void OnStart() override;
    void OnEnable() override;

private:
    engine::Routine DisplayMainMenuPopups();

    /// Whether the checks still have to run. They wait while a window is open.
    bool areChecksPending = false;
};
