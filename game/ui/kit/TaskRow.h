#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

/// A task with its progress and its reward. Layout "ui/TaskRow". Bind its buttons: "Collect" claims the reward, and
/// "Action" can do something about an open task.
class TaskRow : public engine::Component {
public:
    enum class State { Open, Done, Collected, Locked };
    struct Task {
        engine::Picture icon;
        LocText title;
        int done = 0, needed = 1;
        LocText reward; ///< May contain icons: "50 <sprite=1>".
        State state = State::Open;
        bool hasAction = false;
    };
    void Show(const Task& task);
};
