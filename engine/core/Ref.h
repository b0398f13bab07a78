#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>

namespace engine {

class Object;

/// A type's name as the source writes it, with its namespaces.
std::string TypeName(const std::type_info& type);

/// Thrown by `Ref::operator->` when the object is gone (or never was).
class MissingObject : public std::runtime_error {
public:
    explicit MissingObject(const std::type_info& type);
};

/// Where a live object can be found. A slot outlives its object and is used again by another.
struct RefSlot {
    Object* object = nullptr;
    std::uint64_t serial = 0; ///< Of the object; 0 while there is none.
};

/// Anything that a `Ref` can remember: scene objects and components.
class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    /// True from the moment of destroying on, while the memory still stands until the frame ends.
    bool IsDestroyed() const { return slot == nullptr; }

    /// What a log line calls this object.
    virtual std::string DebugName() const = 0;

protected:
    /// From now on every `Ref` to this object reads as none.
    void ForgetRefs();

private:
    template <class T> friend class Ref;
    RefSlot* slot;
    std::uint64_t serial; // counts all objects that were ever made
};

/// How one object remembers another. It reads as none as soon as the other is destroyed.
///
/// As the key of a map or set it stays itself when its object is gone, and no new object ever takes its place. Keys are
/// ordered by the making of their objects. `erase(this)` works in `OnDestroy`.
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

    /// Two references are equal when they name the same living object, or both none.
    friend bool operator==(const Ref& a, const Ref& b) { return a.serial == b.serial || (!a && !b); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

    friend bool operator<(const Ref& a, const Ref& b) { return a.serial < b.serial; }
    /// The number of the object that this names or named. 0 when it was never set.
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
/// Unlike `==`, this tells the keys of two destroyed objects apart.
template <class T> struct std::equal_to<engine::Ref<T>> {
    bool operator()(const engine::Ref<T>& a, const engine::Ref<T>& b) const { return a.Serial() == b.Serial(); }
};
