#pragma once

#include "engine/core/Enumeration.h"

#include <algorithm>
#include <cstdint>
#include <functional>
#include <limits>
#include <string>
#include <variant>
#include <vector>

/// The lines of the testers' panel. Each is one declaration beside its feature, and enrols itself in `SROptions`:
///
///     const testers::Option gems{"UserData", "Gems", &GetGems, &SetGems, {.step = 30}};
///     const testers::Option cardId{"Cards", "CardId", &chosenCard};           // a variable
///     const testers::Option date{"Overrides", "CurrentDate", &FormatDate};    // a read-out
///     const testers::Action wipe{"Saves", "WipeSavedData", &Wipe, {.asks = "Delete everything?", .ends = true}};
///
/// The type of the value makes the row: bool a switch, a number a field with steps, a string a field, an `enum class` a
/// choice. Nothing is read before somebody asks. A name is unique among all categories.
namespace testers {

/// The game was started with `--testers`. Without, there is no panel and no overlay.
inline bool enabled = false;

/// What a line may say besides its name. Write only what differs, in this order.
struct Details {
    double step = 1;
    double min = -std::numeric_limits<double>::infinity(); ///< With both bounds the row is a slider.
    double max = std::numeric_limits<double>::infinity();
    int sort = 0;                    ///< Lower ones stand first in their category, equal ones by name.
    const char* label = nullptr;     ///< Shown in place of the name.
    const char* announced = nullptr; ///< The name under which a change is logged, if not its own; "" logs none.
    /// Whether its target is there. While it isn't, the row is grey, reads as zero and changes nothing.
    bool (*needs)() = nullptr;
    std::vector<std::string> (*choices)() = nullptr; ///< Makes a text a choice among these.
    const char* asks = nullptr;                      ///< The panel asks this before it runs the action.
    bool closes = false;                             ///< The panel closes, so that what the action opens is seen.
    bool ends = false;                               ///< The action ends the program.
};

/// A choice of an `enum class` travels as its name.
using Value = std::variant<bool, std::int64_t, double, std::string>;

/// What options and actions share.
class Line {
public:
    Line(const Line&) = delete;
    virtual ~Line();

    const char* Label() const { return details.label != nullptr ? details.label : name; }
    bool IsAvailable() const { return details.needs == nullptr || details.needs(); }

    const char* const category;
    const char* const name;
    const Details details;

protected:
    Line(const char* category, const char* name, const Details& details);
};

/// A button.
class Action final : public Line {
public:
    Action(const char* category, const char* name, std::function<void()> run, const Details& details = {})
        : Line(category, name, details), run(std::move(run)) {}

    /// A failure is logged and goes no further.
    void Press() const;

private:
    std::function<void()> run;
};

/// A value that testers read, and change unless it is a read-out.
class Option : public Line {
public:
    template <std::invocable Get, std::invocable<std::invoke_result_t<Get>> Set>
    Option(const char* category, const char* name, Get get, Set set, const Details& details = {})
        : Option(category, name, get, details) {
        write = [set](const Value& value) { set(Unpack<std::decay_t<std::invoke_result_t<Get>>>(value)); };
    }

    template <class T>
    requires std::is_object_v<T> Option(const char* category, const char* name, T* variable,
                                        const Details& details = {})
        : Option(
              category, name, [variable] { return *variable; }, [variable](const T& value) { *variable = value; },
              details) {}

    template <std::invocable Get>
    Option(const char* category, const char* name, Get get, const Details& details = {})
        : Line(category, name, details), read([get] { return Pack(get()); }) {
        using T = std::decay_t<std::invoke_result_t<Get>>;
        if constexpr (engine::ScopedEnum<T>) {
            enumeration = &engine::Enumeration::Of<T>;
            zero = std::string();
        } else if constexpr (std::is_arithmetic_v<T>) zero = Pack(T());
        else zero = std::string();
    }

    // A failure of either is logged and goes no further; the answer is then the zero of its type.
    Value Get() const;
    /// Takes any value that can stand for its own, such as the text "12" for a number, and keeps it within bounds.
    void Set(const Value& value) const;

    bool IsReadOnly() const { return !write; }
    template <class T> bool Holds() const { return std::holds_alternative<T>(zero); }
    bool IsChoice() const { return enumeration != nullptr || details.choices != nullptr; }
    std::vector<std::string> Choices() const;

private:
    template <class T> static Value Pack(const T& value) {
        if constexpr (std::is_same_v<T, bool>) return value;
        else if constexpr (engine::ScopedEnum<T>) return std::string(engine::NameOf(value));
        else if constexpr (std::is_integral_v<T>) return static_cast<std::int64_t>(value);
        else if constexpr (std::is_floating_point_v<T>) return static_cast<double>(value);
        else return std::string(value);
    }
    template <class T> static T Unpack(const Value& value) {
        using Limits = std::numeric_limits<T>;
        if constexpr (std::is_same_v<T, bool>) return std::get<bool>(value);
        else if constexpr (engine::ScopedEnum<T>)
            return static_cast<T>(engine::Enumeration::Of<T>().Parse(std::get<std::string>(value)));
        else if constexpr (std::is_integral_v<T>)
            return static_cast<T>(std::clamp<std::int64_t>(std::get<std::int64_t>(value), Limits::min(),
                                                           std::min<std::uint64_t>(Limits::max(), INT64_MAX)));
        else if constexpr (std::is_floating_point_v<T>)
            return static_cast<T>(std::clamp<double>(std::get<double>(value), Limits::lowest(), Limits::max()));
        else return std::get<std::string>(value);
    }
    Value Fit(const Value& value) const;

    std::function<Value()> read;
    std::function<void(const Value&)> write;
    Value zero;
    const engine::Enumeration& (*enumeration)() = nullptr;
};

/// As the panel and the log show it.
std::string ToText(const Value& value);

} // namespace testers
