/*
 * Lets the panel read, change and run the game's own functions without knowing their types. A
 * changed value goes through `Fit`, which converts it to the type of the option and limits it, and
 * is then written and announced. Exceptions on the way are caught and logged under the line's
 * name, so they don't reach the caller.
 */
#include "game/core/testers/Option.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/core/testers/SROptions.h"

#include <cmath>
#include <stdexcept>

namespace testers {

Line::Line(const char* category, const char* name, const Details& details)
    : category(category), name(name), details(details) {
    // The list holds a plain pointer, so the line must keep its address and leave the list when it
    // is destroyed.
    SROptions::Current().lines.push_back(this);
}

Line::~Line() { std::erase(SROptions::Current().lines, this); }

void Action::Press() const {
    try {
        if (IsAvailable()) run();
    } catch (...) {
        engine::Log::CurrentException(name);
    }
}

Value Option::Get() const {
    try {
        if (IsAvailable()) return read();
    } catch (...) {
        engine::Log::CurrentException(name);
    }
    return zero;
}

void Option::Set(const Value& value) const {
    try {
        if (IsReadOnly()) throw std::logic_error("it is read-only");
        if (!IsAvailable()) return;
        // The fitted value is both written and announced. With the limits 0 and 9, the text "12"
        // counts as 9 in both. If writing throws, nothing is announced.
        const Value fitted = Fit(value);
        write(fitted);
        const std::string announced = details.announced != nullptr ? details.announced : name;
        if (!announced.empty()) SROptions::OnValueChanged(announced, fitted);
    } catch (...) {
        engine::Log::CurrentException(name);
    }
}

Value Option::Fit(const Value& value) const {
    const auto* text = std::get_if<std::string>(&value);
    if (Holds<bool>()) return engine::text::ParseBool(ToText(value));
    if (Holds<std::string>()) {
        const std::string given = ToText(value);
        // Checks only the choices given in the details. Names of an enum pass through here and are
        // parsed in `Unpack`.
        if (details.choices != nullptr && std::ranges::count(Choices(), given) == 0)
            throw std::invalid_argument(fmt::format("\"{}\" isn't one of its choices", given));
        return given;
    }

    const double* fraction = std::get_if<double>(&value);
    const double number = fraction != nullptr ? *fraction : engine::text::ParseDouble(ToText(value));
    if (!std::isfinite(number)) throw std::invalid_argument("it must be a number");
    const double bounded = std::clamp(number, details.min, details.max);
    if (Holds<double>()) return bounded;
    // Returns unchanged integers as they are, because a double doesn't have enough digits for ticks.
    if (bounded == number && fraction == nullptr)
        return text != nullptr ? engine::text::ParseInt(*text) : std::get<std::int64_t>(value);
    // The limits stay just inside the range of 64 bits, beyond which `llround` has no defined
    // result. Halves are rounded away from zero, so 2.5 becomes 3.
    return static_cast<std::int64_t>(std::llround(std::clamp(bounded, -9e18, 9e18)));
}

std::vector<std::string> Option::Choices() const {
    if (details.choices != nullptr) return details.choices();
    std::vector<std::string> names;
    // Tries the values from -1 to 126 and skips those without a name. An enum value outside this
    // range isn't offered.
    for (int value = -1; enumeration != nullptr && value < 127; ++value)
        if (const std::string_view each = enumeration().Name(value); !each.empty()) names.emplace_back(each);
    return names;
}

std::string ToText(const Value& value) {
    // Seven digits hide the noise of a float that was widened to a double, so 0.1f shows as 0.1
    // and not as 0.10000000149.
    if (const double* fraction = std::get_if<double>(&value)) return fmt::format("{:.7g}", *fraction);
    return std::visit([](const auto& held) { return fmt::format("{}", held); }, value);
}

} // namespace testers
