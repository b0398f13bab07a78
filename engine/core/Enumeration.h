#pragma once

#include <cstdint>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

template <class E>
concept ScopedEnum = std::is_enum_v<E> && !std::is_convertible_v<E, int>;

/// The names of an `enum class`, as written in its definition. Only values from -1 to 126 have names.
class Enumeration {
public:
    template <ScopedEnum E> static const Enumeration& Of() {
        static const Enumeration names(Spell<E>(std::make_integer_sequence<int, 128>()));
        return names;
    }

    /// Returns nothing if the value has no name.
    std::string_view Name(std::int64_t value) const;
    /// Parses a name (ignoring case) or a number. Throws if the text is neither; for an unknown name, the message lists
    /// the valid ones.
    std::int64_t Parse(std::string_view text) const;

private:
    static constexpr int lowest = -1;
    explicit Enumeration(std::string_view spelled);

    // __PRETTY_FUNCTION__ contains the values' names: "... = <(Kind)-1, Kind::Small, Kind::Big, (Kind)2>".
    template <auto... values> static const char* Spell() { return __PRETTY_FUNCTION__; }
    template <class E, int... index> static const char* Spell(std::integer_sequence<int, index...>) {
        return Spell<static_cast<E>(lowest + index)...>();
    }

    std::vector<std::string_view> names; // starting with the value `lowest`
};

template <ScopedEnum E> std::string_view NameOf(E value) {
    return Enumeration::Of<E>().Name(static_cast<std::int64_t>(value));
}

} // namespace engine
