#pragma once

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// An event whose listeners a layout can name, besides those that code adds: `on.click="Shop.Open"`.
/// The listeners of the layout are called first and are copied with the object.
class BoundEvent : public Event<> {
public:
    struct Binding {
        Ref<SceneObject> target; ///< None: the first component of the named type in the loaded scenes.
        std::string component;   ///< Empty: the first component of the target that has the method.
        std::string method;
        std::string argument;
        void Describe(Fields& f);
    };
    std::vector<Binding> bindings;

    BoundEvent() = default;
    BoundEvent(const BoundEvent&) = default;
    /// Replaces it: `onClick = {}` leaves nobody listening, whether layout or code named him.
    BoundEvent& operator=(const BoundEvent& other);

    void operator()() const;
    void Describe(Fields& f);
};

} // namespace engine
