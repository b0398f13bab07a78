#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Component;

/// What the engine knows about a component class: its name in layouts, how to make one, and which callbacks it has.
class ComponentType {
public:
    enum Callback : std::uint8_t { Update = 1, LateUpdate = 2, FixedUpdate = 4 };

    using Maker = std::unique_ptr<Component> (*)();
    using Test = bool (*)(const Component&);
    ComponentType(std::string name, Maker create, Test matches, std::uint8_t callbacks, const ComponentType* needs)
        : name(std::move(name)), create(create), matches(matches), callbacks(callbacks), needs(needs) {}

    std::string name;
    Maker create; ///< Makes none when the class is abstract.
    Test matches; ///< Whether a component is of this class or of one derived from it.
    std::uint8_t callbacks;
    /// Comes along when the object has none yet. The class says so: `using Needs = RectTransform;`
    const ComponentType* needs;

    template <class T> static const ComponentType& Of();
    /// None when no class of that name is registered.
    static const ComponentType* Find(std::string_view name);

    /// Whether a component of this type is a T. The answer is worked out once for each pair of types.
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
    mutable std::vector<Answer> answers; // by query
};

/// Makes a component class known to layouts, under its own name without namespace or under the one given.
/// One line in the class's .cpp file: `const engine::Registered<Shop> registered;`
template <class T> class Registered {
public:
    Registered() { ComponentType::Register(ComponentType::Of<T>(), {}); }
    explicit Registered(std::string name) { ComponentType::Register(ComponentType::Of<T>(), std::move(name)); }
};

} // namespace engine
