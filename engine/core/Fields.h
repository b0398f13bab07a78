#pragma once

#include "engine/core/Enumeration.h"

#include <array>
#include <charconv>
#include <concepts>
#include <cstdint>
#include <functional>
#include <glm/fwd.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

class Component;
class Fields;
class Object;
class SceneObject;
template <class T> class Ref;

/// A record or component that lists its fields: `void Describe(engine::Fields& f) { f("level", level); }`
template <class T>
concept Described = requires(T& value, Fields& f) {
    value.Describe(f);
};

/// A value that is written to files as a single string, such as a colour or the path of an asset.
template <class T>
concept TextValue = requires(T& value, const T& constant, std::string_view text) {
    { constant.ToText() } -> std::convertible_to<std::string>;
    value.FromText(text);
};

/// A type-erased `Ref<T>`, for code that reads or copies references of any type.
struct AnyRef {
    void* ref;
    Object* (*get)(const void* ref);
    /// Sets the reference to `target`. If the reference is to a component and `target` is an object, uses that object's
    /// component, and the other way round. Returns false if the object has no such component.
    bool (*set)(void* ref, Object* target);
};

/// Visits the fields of a record, to read, write, copy or animate them. A record lists its fields once, in `Describe`,
/// for all of these visitors.
class Fields {
public:
    virtual ~Fields() = default;

    template <class T> Fields& operator()(const char* name, T& value) {
        if (!Enter(name, &value, &Assign<T>)) return *this;
        Visit(value);
        Leave();
        return *this;
    }

    /// Lists a method that layouts can bind and animations can call. It takes no argument or one.
    template <class T, class C, class R, class... A>
    requires std::derived_from<T, C> Fields& Method(const char* name, T* self, R (C::*method)(A...)) {
        static_assert(sizeof...(A) <= 1, "a bound method takes no argument or one");
        if (!WantsMethod(name)) return *this;
        TakeMethod([self, method](std::string_view argument) {
            if constexpr (sizeof...(A) == 0) {
                (self->*method)();
            } else {
                std::tuple<std::remove_cvref_t<A>...> parsed;
                ReadText(argument, std::get<0>(parsed));
                (self->*method)(std::get<0>(parsed));
            }
        });
        return *this;
    }

    /// Returns whether new values are being read into the fields.
    virtual bool Reading() const { return false; }

    /// Visits a value without a name, such as a list element or a whole file.
    template <class T> void Visit(T& value);

    /// Parses one value from a string.
    template <class T> static void ReadText(std::string_view text, T& value) { TextReader(text)->Visit(value); }

protected:
    using AssignFunction = void (*)(void* to, const void* from);

    /// Called before a named field or a map's value is visited. Return false to skip it.
    virtual bool Enter(const char* name, void* field, AssignFunction assign) = 0;
    virtual void Leave() = 0;

    virtual void Value(bool& value) = 0;
    virtual void Value(std::int64_t& value) = 0;
    virtual void Value(float& value) = 0;
    virtual void Value(double& value) = 0;
    virtual void Value(std::string& value) = 0;
    virtual void Choice(std::int64_t& value, const Enumeration& /*names*/) { Value(value); }
    virtual void Numbers(float* values, int count) = 0;
    virtual void Reference(AnyRef ref) = 0;

    /// Called before the fields of a record or the keys of a map are visited.
    virtual void Record() {}
    /// Called when a list begins, with its current size. A reader returns the number of elements in its source instead.
    virtual std::size_t List(std::size_t size) { return size; }
    virtual void EnterElement(std::size_t index) = 0;
    /// Returns the keys of a map in the source. Only called while reading.
    virtual std::vector<std::string> Keys() { return {}; }
    /// Returns whether an optional value is present. A reader checks its source; other visitors return `there`.
    virtual bool Present(bool there) { return there; }

    virtual bool WantsMethod(const char*) { return false; }
    virtual void TakeMethod(std::function<void(std::string_view argument)>) {}

private:
    static std::unique_ptr<Fields> TextReader(std::string_view text);

    template <class T> static void Assign(void* to, const void* from) {
        if constexpr (std::is_copy_assignable_v<T>) *static_cast<T*>(to) = *static_cast<const T*>(from);
    }

    template <class T> void VisitInteger(T& value);
    template <class T> void VisitEnum(T& value);
    template <class T> void VisitList(T& value);
    template <class T> void VisitMap(T& value);
};

template <class T> struct IsRef : std::false_type {};
template <class T> struct IsRef<Ref<T>> : std::true_type { using Target = T; };
template <class T> struct IsOptional : std::false_type {};
template <class T> struct IsOptional<std::optional<T>> : std::true_type {};
template <class T> struct IsPointer : std::false_type {};
template <class T> struct IsPointer<std::unique_ptr<T>> : std::true_type {};
template <class T> struct IsPointer<std::shared_ptr<T>> : std::true_type {};
template <class T>
concept MapValue = requires {
    typename T::mapped_type;
    typename T::key_type;
};
template <class T>
concept ListValue = requires(T& t) {
    t.begin();
    t.end();
    t.size();
    typename T::value_type;
};

template <class T> AnyRef MakeAnyRef(Ref<T>& ref);

template <class T> void Fields::Visit(T& value) {
    if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, float> || std::is_same_v<T, double> ||
                  std::is_same_v<T, std::string> || std::is_same_v<T, std::int64_t>) {
        Value(value);
    } else if constexpr (std::is_integral_v<T>) {
        VisitInteger(value);
    } else if constexpr (std::is_enum_v<T>) {
        VisitEnum(value);
    } else if constexpr (IsRef<T>::value) {
        Reference(MakeAnyRef(value));
    } else if constexpr (Described<T>) {
        Record();
        value.Describe(*this);
    } else if constexpr (TextValue<T>) {
        std::string text = Reading() ? std::string() : value.ToText();
        Value(text);
        if (Reading()) value.FromText(text);
    } else if constexpr (std::is_same_v<T, glm::vec2> || std::is_same_v<T, glm::vec3> || std::is_same_v<T, glm::vec4> ||
                         std::is_same_v<T, glm::quat>) {
        Numbers(&value[0], T::length());
    } else if constexpr (IsOptional<T>::value) {
        if (!Present(value.has_value())) value.reset();
        else {
            if (!value) value.emplace();
            Visit(*value);
        }
    } else if constexpr (IsPointer<T>::value) {
        if (!Present(value != nullptr)) value.reset();
        else {
            if (!value) value.reset(new typename T::element_type);
            Visit(*value);
        }
    } else if constexpr (MapValue<T>) {
        VisitMap(value);
    } else if constexpr (ListValue<T>) {
        VisitList(value);
    } else {
        static_assert(sizeof(T) == 0, "give this type a Describe, or ToText and FromText");
    }
}

template <class T> void Fields::VisitInteger(T& value) {
    auto wide = static_cast<std::int64_t>(value);
    Value(wide);
    if (!Reading()) return;
    if (!std::in_range<T>(wide)) throw std::out_of_range("the number " + std::to_string(wide) + " is out of range");
    value = static_cast<T>(wide);
}

/// Enums are written as numbers. When reading, the names of an `enum class` (ignoring case) are accepted as well.
template <class T> void Fields::VisitEnum(T& value) {
    auto number = static_cast<std::int64_t>(value);
    if constexpr (ScopedEnum<T>) Choice(number, Enumeration::Of<T>());
    else Value(number);
    if (!Reading()) return;
    if (!std::in_range<std::underlying_type_t<T>>(number))
        throw std::out_of_range("the number " + std::to_string(number) + " is out of range");
    value = static_cast<T>(number);
}

template <class T> void Fields::VisitList(T& list) {
    const std::size_t size = List(list.size());
    if constexpr (requires { list.resize(size); }) {
        if (Reading()) {
            list.clear(); // fields that an element doesn't mention get their defaults, not the values of an old element
            list.resize(size);
        }
        std::size_t index = 0;
        for (auto&& element : list) {
            EnterElement(index++);
            if constexpr (std::is_same_v<typename T::value_type, bool> &&
                          !std::is_same_v<T, std::array<bool, sizeof(T)>>) {
                bool plain = element;
                Value(plain);
                element = plain;
            } else {
                Visit(element);
            }
            Leave();
        }
    } else if constexpr (requires { list.insert(typename T::value_type()); }) { // a set
        if (!Reading()) {
            std::size_t index = 0;
            for (auto element : list) {
                EnterElement(index++);
                Visit(element);
                Leave();
            }
            return;
        }
        list.clear();
        for (std::size_t i = 0; i < size; ++i) {
            typename T::value_type element{};
            EnterElement(i);
            Visit(element);
            Leave();
            list.insert(std::move(element));
        }
    } else { // a fixed array: extra elements are ignored
        for (std::size_t i = 0; i < std::min(size, list.size()); ++i) {
            EnterElement(i);
            Visit(list[i]);
            Leave();
        }
    }
}

template <class T> void Fields::VisitMap(T& map) {
    using Key = typename T::key_type;
    Record();
    if (Reading()) {
        map.clear();
        for (const std::string& name : Keys()) {
            Key key{};
            ReadText(name, key);
            if (!Enter(name.c_str(), nullptr, nullptr)) continue;
            Visit(map[std::move(key)]); // visit the value inside the map, since its references may be resolved later
            Leave();
        }
        return;
    }
    for (auto& [key, value] : map) {
        std::string name;
        if constexpr (std::is_enum_v<Key>) name = std::to_string(static_cast<std::int64_t>(key));
        else if constexpr (std::is_arithmetic_v<Key>) name = std::to_string(key);
        else if constexpr (TextValue<Key>) name = key.ToText();
        else name = key;
        if (!Enter(name.c_str(), nullptr, nullptr)) continue;
        Visit(value);
        Leave();
    }
}

} // namespace engine
