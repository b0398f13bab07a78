/*
 * Connects inventory screens to the widgets of their slots. An `EventTrigger` on a widget receives
 * the pointer events and raises its own event of the same kind, which runs the actions that a
 * screen has added with `AddEvent`. `RefreshSlots` rebuilds the slots and then tells the
 * subscribers of `updateEvent`.
 */
#include "game/cards/items/screens/InventoryUI.h"

#include "engine/ui/pointer/PointerHandlers.h"

namespace {

/// Lets the screen react to pointer events of a slot's widget.
class EventTrigger : public engine::Component,
                     public engine::HoverHandler,
                     public engine::PressHandler,
                     public engine::ClickHandler {
public:
    using Kind = InventoryUIBase::EventKind;
    // Indexing creates a missing entry, so a kind that no screen has asked for raises an event
    // without subscribers.
    std::map<Kind, engine::Event<>> entries;

    void OnPointerEnter(engine::PointerEvent&) override { entries[Kind::PointerEnter](); }
    void OnPointerExit(engine::PointerEvent&) override { entries[Kind::PointerExit](); }
    void OnPointerDown(engine::PointerEvent&) override { entries[Kind::PointerDown](); }
    void OnPointerUp(engine::PointerEvent&) override { entries[Kind::PointerUp](); }
    void OnPointerClick(engine::PointerEvent&) override { entries[Kind::PointerClick](); }
};

const engine::Registered<EventTrigger> registeredEventTrigger("EventTrigger");
const engine::Registered<InventorySlotUI> registeredInventorySlotUI;

} // namespace

void InventoryUIBase::RefreshSlots() {
    // The old slots go before new ones are created, and the event comes last, when the new set is
    // complete.
    ClearSlots();
    CreateSlots();
    updateEvent();
}

// Does nothing if the object has no `EventTrigger`, so the widget must have one before its events
// are added.
void InventoryUIBase::AddEvent(engine::SceneObject& target, EventKind kind, std::function<void()> action) {
    if (auto* trigger = target.GetComponent<EventTrigger>())
        trigger->entries[kind].Subscribe(trigger, std::move(action));
}

// Clears the events of all kinds but keeps the trigger, so actions can be added to the same widget
// again.
void InventoryUIBase::RemoveAllEvents(engine::SceneObject& target) {
    if (auto* trigger = target.GetComponent<EventTrigger>())
        for (auto& [kind, event] : trigger->entries) event.Clear();
}

void InventoryUI::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("inventory", inventory)("updateEvent", updateEvent);
}
