#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Component;

/// What the engine knows about a component class, such as its name in layouts and how to create one.
class ComponentType {
public:
    enum Callback : std::uint8_t { Update = 1, LateUpdate = 2, FixedUpdate = 4 };

    using Maker = std::unique_ptr<Component> (*)();
    using Test = bool (*)(const Component&);
    ComponentType(std::string name, Maker create, Test matches, std::uint8_t callbacks, const ComponentType* needs)
        : name(std::move(name)), create(create), matches(matches), callbacks(callbacks), needs(needs) {}

    std::string name;
    Maker create; ///< Returns nullptr if the class is abstract.
    Test matches; ///< Returns whether a component is of this class or of one derived from it.
    std::uint8_t callbacks;
    /// The type of a component that is added first if the object doesn't have it yet. The class declares it: `using
    /// Needs = RectTransform;`
    const ComponentType* needs;

    template <class T> static const ComponentType& Of();
    /// Returns nullptr if no class with that name is registered.
    static const ComponentType* Find(std::string_view name);

    /// Returns whether a component of this type is a T. The result is cached for each pair of types.
    template <class T> bool Is(const Component& component) const;

private:
    template <class T> friend class Registered;
    static void Register(const ComponentType& type, std::string name);
    static std::uint32_t NextQuery();
    template <class T> static std::uint32_t QueryOf() {
        static const std::uint32_t query = NextQuery();
        return query;
    }
    enum class Answer : std::uint8_t { Unknown, No, Yes };
    mutable std::vector<Answer> answers; // indexed by `QueryOf<T>()`
};

/// Registers a component class for layouts, under the given name or else under its own name without the namespace. Put
/// one line into the class's .cpp file: `static const Registered<Animator> registeredAnimator;`
template <class T> class Registered {
public:
    Registered() { ComponentType::Register(ComponentType::Of<T>(), {}); }
    explicit Registered(std::string name) { ComponentType::Register(ComponentType::Of<T>(), std::move(name)); }
};

} // namespace engine
