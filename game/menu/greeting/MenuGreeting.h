#pragma once

#include "engine/scene/Component.h"

/// Runs the features' start-up checks when the menu opens.
class MenuGreeting : public engine::Component {
public:
    void OnStart() override;
    void OnEnable() override;

private:
    engine::Routine DisplayMainMenuPopups();

    bool areChecksPending = false; ///< If a search for a match hides the menu, the checks run later.
};
