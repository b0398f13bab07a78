#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

/// Something to do, how far it is done, and what it pays. Layout "ui/TaskRow": bind "Collect", and "Action" for what
/// may be done with an open task.
class TaskRow : public engine::Component {
public:
    enum class State { Open, Done, Collected, Locked };
    struct Task {
        engine::Picture icon;
        LocText title;
        int done = 0, needed = 1;
        LocText reward; ///< With the icons of texts: "50 <sprite=1>".
        State state = State::Open;
        bool hasAction = false;
    };
    void Show(const Task& task);
};
