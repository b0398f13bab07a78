#pragma once

#include "engine/scene/Component.h"

#include <algorithm>
#include <vector>

namespace TDCore {

/// Lists, for each value of an enumeration, which objects are shown and which are hidden.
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

    /// Shows and hides the objects that are listed for `state`. All others stay as they are.
    void SetVisualState(T state) const {
        for (const StateVisual& visual : stateVisuals)
            if (visual.state == state)
                for (const VisualChange& change : visual.stateChanges) change.obj->SetActive(change.active);
    }
    /// Returns the first state that matches the objects, or the one with the value 0 if none does.
    T GetVisualState() const {
        const auto found = std::ranges::find_if(stateVisuals, &StateVisual::IsCurrentState);
        return found != stateVisuals.end() ? found->state : T{};
    }
    void Describe(engine::Fields& f) { f("stateVisuals", stateVisuals); }
};

/// Lists, for each value of an enumeration, objects that are shown independently of the other values.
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
