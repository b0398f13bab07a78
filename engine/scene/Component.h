#pragma once

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/SceneObject.h"

#include <typeinfo>

namespace engine {

/// A piece of behaviour on a scene object. Override the callbacks that you need, as public members.
class Component : public Object {
public:
    Component() = default;
    static void* operator new(std::size_t bytes) { return ObjectMemory::Allocate(bytes); }
    static void operator delete(void* memory, std::size_t bytes) { ObjectMemory::Free(memory, bytes); }

    // Callbacks. Those up to OnDestroy are in the order in which they run. OnCreate and OnEnable run inside the call
    // that creates or activates the object. OnStart runs once, later, before the component's first update.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnFixedUpdate() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    virtual void OnRectChanged() {}
    /// Called when the object has been moved to another parent, or made a root. The object's position may still change
    /// afterwards.
    virtual void OnParentChanged() {}
    /// Called by `FieldsChanged`, after fields have been written without calling their setters. May be called before
    /// `OnCreate`.
    virtual void OnFieldsChanged() {}
    /// Called on a new copy that is complete but not active yet. Reset here what the original shows only temporarily.
    virtual void OnCopied(const Component& /*original*/) {}
    virtual void OnAppPause(bool /*paused*/) {}
    virtual void OnAppFocus(bool /*focused*/) {}
    virtual void OnAppQuit() {}

    /// Lists the fields, for layouts, copies and animations. Call the base class's `Describe` first.
    virtual void Describe(Fields& f);

    /// Returns whether this component is switched on, even if its object is inactive.
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool newEnabled);
    /// Returns whether the component is enabled and its object is active in the scene.
    bool IsActive() const { return active; }

    SceneObject& Owner() const { return *object; }
    engine::Transform& Transform() const { return object->transform; }
    template <class T> T* GetComponent() const { return object->GetComponent<T>(); }

    RoutineHandle StartRoutine(Routine routine) { return RoutineRunner::Start(this, std::move(routine)); }
    void StopRoutines() { RoutineRunner::StopAllOf(this); }
    /// Calls a function after a number of seconds in game time. The call is cancelled if the object is deactivated, or
    /// if you call `Stop` on the returned handle.
    RoutineHandle CallLater(double seconds, std::function<void()> call);
    template <class T, class R> RoutineHandle CallLater(double seconds, R (T::*method)()) {
        return CallLater(seconds, [self = static_cast<T*>(this), method] { (self->*method)(); });
    }
    /// Works like `CallLater`, but with real seconds, whatever the time scale.
    RoutineHandle CallLaterInRealTime(double seconds, std::function<void()> call);

    /// Call this after writing fields through `Describe`.
    void FieldsChanged();
    /// Calls a method that `Describe` lists, by its name. Returns false if the component has no such method.
    bool CallMethod(std::string_view name, std::string_view argument = {});

    const ComponentType& Type() const { return *type; }
    /// Returns whether this component is of the class with that name in layouts, or of a class derived from it.
    bool Is(std::string_view typeName) const;
    std::string DebugName() const override;

    /// The object that has this component. Stays readable until the end of the frame, even if both are destroyed.
    SceneObject* object = nullptr;

private:
    friend class SceneObject;
    friend class SceneLoop;
    friend class ObjectFactory;
    friend class RoutineRunner;
    friend void Destroy(Component* component);

    /// Runs a callback. If it throws, logs the exception with the callback's name and returns false.
    bool Call(void (Component::*callback)(), const char* name);
    /// Runs the callbacks that are due after the component or its object has been switched on or off.
    void Refresh();
    void Disable();
    void End(); ///< Runs the last callbacks, when all references are already null.

    const ComponentType* type = nullptr;
    int updateSlots[3] = {-1, -1, -1}; // positions in the lists of `SceneLoop`, or -1
    bool enabled = true;
    bool created = false;
    bool active = false;
    bool started = false;
    bool waitsForStart = false;
    bool hasRoutines = false;
};

// ---------------------------------------------------------------- templates

namespace detail {
template <class T> std::unique_ptr<Component> MakeComponent() {
    if constexpr (std::is_abstract_v<T>) return nullptr;
    else return std::make_unique<T>();
}
template <class T> const ComponentType* NeededBy() {
    if constexpr (requires { typename T::Needs; }) return &ComponentType::Of<typename T::Needs>();
    else return nullptr;
}
} // namespace detail

template <class T> const ComponentType& ComponentType::Of() {
    // A callback that a class doesn't override has the type of `Component`'s own. The loop skips such callbacks.
    static ComponentType type(
        TypeName(typeid(T)), &detail::MakeComponent<T>,
        [](const Component& component) { return component.Type().template Is<T>(component); },
        static_cast<std::uint8_t>(
            (std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()> ? 0 : Update) |
            (std::is_same_v<decltype(&T::OnLateUpdate), void (Component::*)()> ? 0 : LateUpdate) |
            (std::is_same_v<decltype(&T::OnFixedUpdate), void (Component::*)()> ? 0 : FixedUpdate)),
        detail::NeededBy<T>());
    return type;
}

template <class T> bool ComponentType::Is(const Component& component) const {
    if constexpr (std::is_same_v<T, Component>) return true;
    const std::uint32_t query = QueryOf<T>();
    if (query >= answers.size()) answers.resize(query + 1, Answer::Unknown);
    Answer& answer = answers[query];
    if (answer == Answer::Unknown) answer = dynamic_cast<const T*>(&component) != nullptr ? Answer::Yes : Answer::No;
    return answer == Answer::Yes;
}

namespace detail {
template <class T> T* CastComponent(Component* component) {
    if (!component->Type().template Is<T>(*component)) return nullptr;
    if constexpr (std::is_base_of_v<Component, T>) return static_cast<T*>(component);
    else return dynamic_cast<T*>(component); // T is an interface that the component's class implements
}
} // namespace detail

template <class T> T* SceneObject::AddComponent() { return static_cast<T*>(AddComponent(ComponentType::Of<T>())); }

template <class T> T* SceneObject::GetOrAddComponent() {
    T* found = GetComponent<T>();
    return found != nullptr ? found : AddComponent<T>();
}

template <class T> T* SceneObject::GetComponent() const {
    for (Component* component : components)
        if (T* found = detail::CastComponent<T>(component)) return found;
    return nullptr;
}

template <class T> std::vector<T*> SceneObject::GetComponents() const {
    std::vector<T*> found;
    for (Component* component : components)
        if (T* match = detail::CastComponent<T>(component)) found.push_back(match);
    return found;
}

template <class T> T* SceneObject::GetComponentInChildren(bool includeInactive) const {
    if (!includeInactive && !IsActive()) return nullptr;
    if (T* found = GetComponent<T>()) return found;
    for (SceneObject* child : children)
        if (T* found = child->GetComponentInChildren<T>(includeInactive)) return found;
    return nullptr;
}

template <class T> void SceneObject::CollectComponents(std::vector<T*>& found, bool includeInactive) const {
    if (!includeInactive && !IsActive()) return;
    for (Component* component : components)
        if (T* match = detail::CastComponent<T>(component)) found.push_back(match);
    for (SceneObject* child : children) child->CollectComponents(found, includeInactive);
}

template <class T> std::vector<T*> SceneObject::GetComponentsInChildren(bool includeInactive) const {
    std::vector<T*> found;
    CollectComponents(found, includeInactive);
    return found;
}

template <class T> T* SceneObject::GetComponentInParent() const {
    for (const SceneObject* at = this; at != nullptr; at = at->parent)
        if (T* found = at->GetComponent<T>()) return found;
    return nullptr;
}

template <class T> AnyRef MakeAnyRef(Ref<T>& ref) {
    return {&ref, [](const void* from) -> Object* { return static_cast<const Ref<T>*>(from)->Get(); },
            [](void* to, Object* target) {
                auto& typed = *static_cast<Ref<T>*>(to);
                if constexpr (std::is_same_v<T, SceneObject>) {
                    auto* component = dynamic_cast<Component*>(target);
                    typed = component != nullptr ? component->object : static_cast<SceneObject*>(target);
                } else {
                    if (auto* object = dynamic_cast<SceneObject*>(target)) typed = object->GetComponent<T>();
                    else typed = dynamic_cast<T*>(target);
                }
                return target == nullptr || typed;
            }};
}

} // namespace engine
