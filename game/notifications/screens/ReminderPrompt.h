#pragma once

#include "engine/scene/Component.h"

/// Picks the moment to ask whether the player wants reminders: after their first matches, when the home page has been
/// quiet for a while. It is part of the menu.
class ReminderPrompt : public engine::Component {
public:
    static constexpr int matchesBefore = 3;
    static constexpr float quietSeconds = 3;

    void OnUpdate() override;

private:
    static bool IsQuiet();

    float secondsQuiet = 0;
};
