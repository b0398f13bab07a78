#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>

namespace engine {

class Object;

/// Returns a type's name as written in the source, with its namespaces.
std::string TypeName(const std::type_info& type);

/// Thrown when code uses an object that was destroyed, or a reference that was never set.
class MissingObject : public std::runtime_error {
public:
    explicit MissingObject(const std::type_info& type);
};

/// Points to an object as long as the object exists. The slot itself is never freed, but reused for another object.
struct RefSlot {
    Object* object = nullptr;
    std::uint64_t serial = 0; ///< The object's serial number; 0 while the slot is free.
};

/// Anything that a `Ref` can remember: scene objects, components and subscribers.
class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    /// Returns whether the object was destroyed. Scene objects and components stay in memory until the frame ends.
    bool IsDestroyed() const { return slot == nullptr; }

    /// Returns the name that log messages use for this object.
    virtual std::string DebugName() const = 0;

protected:
    /// Makes every `Ref` to this object null.
    void ForgetRefs();

private:
    template <class T> friend class Ref;
    RefSlot* slot;
    std::uint64_t serial; // unique among all objects that were ever created
};

/// Refers to another object, and becomes null as soon as that object is destroyed.
///
/// A `Ref` that is a key in a map or set keeps its identity after its object is destroyed, and never equals the key of
/// a newer object. Keys are sorted by the creation order of their objects. In `OnDestroy`, an object can still
/// remove its own key with `erase(this)`.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) {
        const Object* object = target;
        if (object == nullptr) return;
        slot = object->slot;
        serial = object->serial;
    }
    template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
        : slot(other.slot), serial(other.serial) {}

    T* Get() const { return *this ? static_cast<T*>(slot->object) : nullptr; }
    T* operator->() const {
        T* target = Get();
        if (target == nullptr) throw MissingObject(typeid(T));
        return target;
    }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return slot != nullptr && slot->serial == serial; }

    /// Two references are equal if they refer to the same live object, or if both are null.
    friend bool operator==(const Ref& a, const Ref& b) { return a.serial == b.serial || (!a && !b); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

    friend bool operator<(const Ref& a, const Ref& b) { return a.serial < b.serial; }
    /// Returns the serial number of the object that this refers to, even if it was destroyed; 0 if this was never set.
    std::uint64_t Serial() const { return serial; }

private:
    template <class U> friend class Ref;
    RefSlot* slot = nullptr;
    std::uint64_t serial = 0;
};

} // namespace engine

template <class T> struct std::hash<engine::Ref<T>> {
    std::size_t operator()(const engine::Ref<T>& ref) const { return ref.Serial(); }
};
/// Unlike `==`, this distinguishes the keys of two destroyed objects.
template <class T> struct std::equal_to<engine::Ref<T>> {
    bool operator()(const engine::Ref<T>& a, const engine::Ref<T>& b) const { return a.Serial() == b.Serial(); }
};
