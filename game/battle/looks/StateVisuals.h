#pragma once

#include "engine/scene/Component.h"

#include <algorithm>
#include <vector>

namespace TDCore {

/// For each state of an enumeration, the objects that are switched on and off in it.
template <class T> struct SimpleVisuals {
    struct VisualChange {
        engine::Ref<engine::SceneObject> obj;
        bool active = false;
        void Describe(engine::Fields& f) { f("obj", obj)("active", active); }
    };
    struct StateVisual {
        T state{};
        std::vector<VisualChange> stateChanges;

        bool IsCurrentState() const {
            return std::ranges::all_of(
                stateChanges, [](const VisualChange& change) { return change.obj->IsActive() == change.active; });
        }
        void Describe(engine::Fields& f) { f("state", state)("stateChanges", stateChanges); }
    };
    std::vector<StateVisual> stateVisuals;

    /// Objects that the state doesn't list stay as they are.
    void SetVisualState(T state) const {
        for (const StateVisual& visual : stateVisuals)
            if (visual.state == state)
                for (const VisualChange& change : visual.stateChanges) change.obj->SetActive(change.active);
    }
    /// The first state that the objects are in; else the one of value 0.
    T GetVisualState() const {
        const auto found = std::ranges::find_if(stateVisuals, &StateVisual::IsCurrentState);
        return found != stateVisuals.end() ? found->state : T{};
    }
    void Describe(engine::Fields& f) { f("stateVisuals", stateVisuals); }
};

/// For each value of an enumeration, objects that are switched by themselves.
template <class T> struct DynamicVisuals {
    struct VisualType {
        T type{};
        engine::Ref<engine::SceneObject> obj;
        void Describe(engine::Fields& f) { f("type", type)("obj", obj); }
    };
    std::vector<VisualType> visualTypes;

    void SetVisualActive(T type, bool active) const {
        for (const VisualType& visual : visualTypes)
            if (visual.type == type) visual.obj->SetActive(active);
    }
    bool IsVisualActive(T type) const {
        const auto found = std::ranges::find(visualTypes, type, &VisualType::type);
        return found != visualTypes.end() && found->obj->IsActive();
    }
};

} // namespace TDCore
