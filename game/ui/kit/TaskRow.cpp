/*
 * Shows a task by filling the row's named parts and switching them on or off to suit its state.
 * Show sets every part again, so a row can be reused for another task.
 */
#include "game/ui/kit/TaskRow.h"

#include "game/ui/kit/Parts.h"

static const engine::Registered<TaskRow> registeredTaskRow;

void TaskRow::Show(const Task& task) {
    const Parts parts(*object);
    const bool isDone = task.state == State::Done, isCollected = task.state == State::Collected;
    parts.Picture("Icon/Picture", task.icon);
    parts.Text("Title", task.title);
    parts.Bar("Bar", task.done, task.needed);
    parts.Picture("Bar/Inside/Fill", engine::Picture(isDone || isCollected ? "UI/bar_green" : "UI/bar_gold"));
    // Without any progress, the fill is switched off instead of being drawn at zero length.
    parts["Bar/Inside/Fill"].SetActive(task.done > 0);
    parts.Text("Side/Reward", task.reward);
    parts["Side/Collect"].SetActive(isDone);
    parts["Side/Action"].SetActive(task.hasAction && task.state == State::Open);
    parts["Ready"].SetActive(isDone);
    // Collected and locked tasks share the shade; the stamp or the lock tells them apart.
    parts["Shade"].SetActive(isCollected || task.state == State::Locked);
    parts["Stamp"].SetActive(isCollected);
    parts["Lock"].SetActive(task.state == State::Locked);
}
