/*
 * Calls the methods that layouts have bound by name, then the listeners subscribed from code. A
 * binding with a target searches that object's components, and one without a target goes through
 * the registered component types. A binding that finds no method or throws is logged, and the next
 * one still runs.
 */
#include "engine/scene/BoundEvent.h"

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

bool Call(const SceneObject& target, const BoundEvent::Binding& binding) {
    for (Component* component : target.Components())
        if ((binding.component.empty() || component->Is(binding.component)) &&
            component->CallMethod(binding.method, binding.argument))
            return true; // stop here, since the call may have changed the component list
    return false;
}

bool CallAnywhere(const BoundEvent::Binding& binding) {
    const ComponentType* type = ComponentType::Find(binding.component);
    if (type == nullptr) return false;
    // Only the first match is tried. If it lacks the method, later components of the class aren't
    // asked.
    for (Component* component : SceneManager::FindAll<Component>(true))
        if (type->matches(*component)) return component->CallMethod(binding.method, binding.argument);
    return false;
}

} // namespace

void BoundEvent::Binding::Describe(Fields& f) {
    f("target", target)("component", component)("method", method)("argument", argument);
}

void BoundEvent::Describe(Fields& f) { f("bindings", bindings); }

BoundEvent& BoundEvent::operator=(const BoundEvent& other) {
    // Without this test, `Clear` would remove the listeners of an event that is assigned to
    // itself.
    if (this == &other) return *this;
    Clear();
    bindings = other.bindings;
    return *this;
}

void BoundEvent::operator()() const {
    const std::vector<Binding> snapshot = bindings; // a listener may destroy the object that owns this event
    // Must be taken before the first binding runs. From here on only local copies are used, since
    // this event may be gone.
    const Event<> others = KeepListeners();
    for (const Binding& binding : snapshot) {
        try {
            const bool called = binding.target ? Call(*binding.target, binding) : CallAnywhere(binding);
            if (!called) Log::Warning("No component has the method {}.{}", binding.component, binding.method);
        } catch (...) {
            Log::CurrentException(binding.component + "." + binding.method);
        }
    }
    others();
}

} // namespace engine
