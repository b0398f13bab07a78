#pragma once

#include "engine/core/Enumeration.h"

#include <algorithm>
#include <cstdint>
#include <functional>
#include <limits>
#include <string>
#include <variant>
#include <vector>

/// The lines of the testers' panel. Each registers itself in `SROptions`:
///
///     const testers::Option gems{"UserData", "Gems", &GetGems, &SetGems, {.step = 30}};
///     const testers::Option cardId{"Cards", "CardId", &chosenCard};           // a variable
///     const testers::Option date{"Overrides", "CurrentDate", &FormatDate};    // a read-out
///     const testers::Action wipe{"Saves", "WipeSavedData", &Wipe, {.asks = "Delete everything?", .ends = true}};
///
/// The type of the value decides the kind of row: a switch for a bool, a field with steps for a number, a field for a
/// string, a choice for an `enum class`. Values are only read when they are needed. Names are unique across categories.
namespace testers {

/// Whether the game was started with `--testers`. Otherwise there is no panel and no overlay.
inline bool enabled = false;

/// Optional details of a line. Write only those that differ from the defaults, in this order.
struct Details {
    double step = 1;
    double min = -std::numeric_limits<double>::infinity(); ///< If both limits are set, the row is a slider.
    double max = std::numeric_limits<double>::infinity();
    int sort = 0;                ///< Lower values come first in their category; equal ones are sorted by name.
    const char* label = nullptr; ///< Shown instead of the name.
    /// Changes are logged under this name instead of the option's own. "" logs nothing.
    const char* announced = nullptr;
    /// Returns whether the line can be used now. If not, its row is grey, reads as zero and changes nothing.
    bool (*needs)() = nullptr;
    /// Returns the allowed texts. The row then offers them as a choice instead of a text field.
    std::vector<std::string> (*choices)() = nullptr;
    const char* asks = nullptr; ///< Shown by the panel when it asks for confirmation.
    bool closes = false;        ///< If true, the panel closes, to show what the action opens.
    bool ends = false;          ///< Set if the action quits or crashes the game.
};

/// The value of an option. Choices of an `enum class` are stored as their names.
using Value = std::variant<bool, std::int64_t, double, std::string>;

/// The common part of options and actions.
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

    /// Runs the action. If it fails, that is only logged.
    void Press() const;

private:
    std::function<void()> run;
};

/// A value that testers can read and, unless it is read-only, change.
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

    // Failures in these two are only logged. `Get` then returns the zero value of the type.
    Value Get() const;
    /// Converts the value if necessary, such as the text "12" to a number, and keeps it within the limits.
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

/// Returns the value as the panel and the log show it.
std::string ToText(const Value& value);

} // namespace testers
