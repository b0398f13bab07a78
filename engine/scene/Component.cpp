/*
 * Drives a component through its life cycle, and finds components' methods and classes by name.
 * Changes of state end in `Refresh`, which compares the wanted state with `active`, runs the
 * callbacks that are due and enters the component into `SceneLoop` or takes it out. The life cycle
 * callbacks here run through `Call`, so an exception is logged and doesn't reach the caller.
 * Methods are looked up by letting `Describe` list them, classes in the list that
 * `ComponentType::Register` fills before main.
 */
#include "engine/scene/Component.h"

#include "engine/core/Log.h"
#include "engine/core/PassingFields.h"
#include "engine/scene/SceneLoop.h"

#include <algorithm>

namespace engine {

void Component::Describe(Fields& f) { f("enabled", enabled); }

void Component::SetEnabled(bool newEnabled) {
    if (enabled == newEnabled) return;
    enabled = newEnabled;
    object->TreeChanged();
    Refresh();
}

bool Component::Call(void (Component::*callback)(), const char* name) {
    try {
        (this->*callback)();
        return true;
    } catch (...) {
        Log::CurrentException(DebugName() + " " + name);
        return false;
    }
}

void Component::Refresh() {
    if (IsDestroyed()) return;
    if (!created && object->IsActive()) {
        // Set before the callback, so that a nested `Refresh`, as from `SetEnabled` inside
        // `OnCreate`, doesn't run `OnCreate` again.
        created = true;
        if (!Call(&Component::OnCreate, "OnCreate")) enabled = false; // a half-initialised component would keep failing
    }
    // Computed only now, because `OnCreate` may have disabled, deactivated or destroyed the
    // component.
    const bool wanted = enabled && created && object->IsActive() && !IsDestroyed();
    if (wanted == active) return;
    if (!wanted) {
        Disable();
        return;
    }
    active = true;
    Call(&Component::OnEnable, "OnEnable");
    // If `OnEnable` switched the component off, the nested `Refresh` has already run `Disable`.
    // Joining the loop now would update an inactive component.
    if (!active) return;
    if (started) SceneLoop::Join(this);
    else SceneLoop::WaitForStart(this);
}

void Component::Disable() {
    active = false;
    SceneLoop::Leave(this);
    Call(&Component::OnDisable, "OnDisable");
}

void Component::End() {
    if (active) Disable();
    StopRoutines();
    // A component whose object was never active had no `OnCreate`, and so gets no `OnDestroy`. One
    // whose `OnCreate` threw does get it.
    if (created) Call(&Component::OnDestroy, "OnDestroy");
    SceneLoop::FreeLater(this);
}

std::string Component::DebugName() const {
    return (object != nullptr ? object->Path() + ":" : std::string()) + (type != nullptr ? type->name : "Component");
}

// The parameters are taken by value because a coroutine outlives its caller: references would
// dangle after the first `co_await`.
static Routine CallAfter(bool inRealTime, double seconds, std::function<void()> call) {
    if (inRealTime) co_await RealSeconds(seconds);
    else co_await Seconds(seconds);
    call();
}

RoutineHandle Component::CallLater(double seconds, std::function<void()> call) {
    return StartRoutine(CallAfter(false, seconds, std::move(call)));
}
RoutineHandle Component::CallLaterInRealTime(double seconds, std::function<void()> call) {
    return StartRoutine(CallAfter(true, seconds, std::move(call)));
}

void Component::FieldsChanged() {
    if (created && object->IsActive() && enabled != active) { // `enabled` itself may have been written
        object->TreeChanged();
        Refresh();
    }
    Call(&Component::OnFieldsChanged, "OnFieldsChanged");
}

namespace {

/// Finds the method called `wanted` in `Describe`, and ignores everything else.
class MethodFinder : public PassingFields {
public:
    std::string_view wanted;
    std::function<void(std::string_view)> found;

protected:
    // Once a method is found, later ones of the same name are refused, so the first that
    // `Describe` lists wins.
    bool WantsMethod(const char* name) override { return !found && wanted == name; }
    void TakeMethod(std::function<void(std::string_view)> method) override { found = std::move(method); }
};

} // namespace

bool Component::CallMethod(std::string_view name, std::string_view argument) {
    MethodFinder finder;
    finder.wanted = name;
    Describe(finder);
    if (!finder.found) return false;
    finder.found(argument);
    return true;
}

bool Component::Is(std::string_view typeName) const {
    // Comparing the own name first also finds a class that isn't registered. The lookup below is
    // for base classes.
    if (type->name == typeName) return true;
    const ComponentType* wanted = ComponentType::Find(typeName);
    return wanted != nullptr && wanted->matches(*this);
}

// ---------------------------------------------------------------- types

namespace {
std::vector<const ComponentType*>& Types() {
    // Created on first use, because `Registered` objects in other .cpp files may be initialised
    // before this one's statics. It is never deleted, so it also stays usable during exit.
    static auto* types = new std::vector<const ComponentType*>;
    return *types;
}
} // namespace

void ComponentType::Register(const ComponentType& type, std::string name) {
    if (name.empty()) {
        name = type.name;
        // For example, `engine::Animator` becomes `Animator`: the last colons are at 6, so 8
        // characters are erased.
        if (const std::size_t colon = name.rfind("::"); colon != std::string::npos) name.erase(0, colon + 2);
    }
    // The first registration keeps the name. The second type isn't added, so `Find` can't return
    // it.
    if (Find(name) != nullptr) {
        Log::Error("Two components are registered as {}", name);
        return;
    }
    const_cast<ComponentType&>(type).name = std::move(name); // safe, because no component exists before main
    Types().push_back(&type);
}

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto found = std::find_if(Types().begin(), Types().end(), [&](auto* type) { return type->name == name; });
    return found != Types().end() ? *found : nullptr;
}

// Each class that is asked about gets the next number, which is its index in the `answers` of
// every type.
std::uint32_t ComponentType::NextQuery() {
    static std::uint32_t next = 0;
    return next++;
}

} // namespace engine
