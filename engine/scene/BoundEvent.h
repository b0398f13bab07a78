#pragma once

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// An event to which layouts can bind methods (`on.click="AudioSource.Play"`), in addition to subscriptions from code.
/// The layout's bindings are called first, and are copied with the object.
class BoundEvent : public Event<> {
public:
    struct Binding {
        Ref<SceneObject> target; ///< If unset, uses the first component of the class `component` in the loaded scenes.
        std::string component;   ///< If empty, uses the target's first component that has the method.
        std::string method;
        std::string argument;
        void Describe(Fields& f);
    };
    std::vector<Binding> bindings;

    BoundEvent() = default;
    BoundEvent(const BoundEvent&) = default;
    /// Replaces all listeners: `onClick = {}` removes the layout's bindings as well as subscriptions from code.
    BoundEvent& operator=(const BoundEvent& other);

    void operator()() const;
    void Describe(Fields& f);
};

} // namespace engine
