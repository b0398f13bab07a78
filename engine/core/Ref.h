#pragma once

#include <cstdint>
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

/// Where a live object can be found. A slot outlives its object and is used again with a new generation.
struct RefSlot {
    Object* object = nullptr;
    std::uint32_t generation = 0;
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
};

/// How one object remembers another. It reads as none as soon as the other is destroyed.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) {
        const Object* object = target;
        if (object == nullptr || object->slot == nullptr) return;
        slot = object->slot;
        generation = slot->generation;
    }
    template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other) : Ref(other.Get()) {}

    T* Get() const {
        return slot != nullptr && slot->generation == generation ? static_cast<T*>(slot->object) : nullptr;
    }
    T* operator->() const {
        T* target = Get();
        if (target == nullptr) throw MissingObject(typeid(T));
        return target;
    }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return slot != nullptr && slot->generation == generation; }

    /// Two references are equal when they name the same living object, or both none.
    friend bool operator==(const Ref& a, const Ref& b) { return a.Identity() == b.Identity(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

    /// A key for maps: the living object's address, or none.
    const void* Identity() const { return *this ? slot->object : nullptr; }

private:
    template <class U> friend class Ref;
    RefSlot* slot = nullptr;
    std::uint32_t generation = 0;
};

} // namespace engine
