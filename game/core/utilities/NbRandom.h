#pragma once

#include "engine/core/Random.h"

#include <concepts>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

namespace NbMethods {

/// A text's hash, the same on every run and machine.
std::int32_t Hash(std::string_view text);

using SeedValue = std::variant<std::monostate, std::int32_t, std::int64_t, std::string>;
/// Turns values into a seed, so that draws repeat for the same values.
std::int32_t Hash(const std::vector<SeedValue>& seeds);

} // namespace NbMethods

/// The random source that game code shares for draws that need not repeat on another device.
/// Combat has sources of its own, and so has decoration.
class NbRandom {
public:
    /// Set by automated play tests: purchases and targets then follow their simpler rules.
    static bool TestRequestsUse() { return testRequestsUse; }
    static void SetGlobalSeed(std::int32_t seed, bool testRequestsUse = false);

    static engine::Random& GetCurrentRandomInstance();
    /// A new source that repeats the shared one from its start.
    static engine::Random GetFreshRandomInstance();

    static float NextFloat() { return static_cast<float>(NextDouble()); }
    static double NextDouble() { return GetCurrentRandomInstance().NextDouble(); }
    static std::int32_t NextInt() { return GetCurrentRandomInstance().NextInt(); }

    /// From min up to, but not including, max.
    template <class T> static T Range(T min, T max) {
        if constexpr (std::same_as<T, std::int32_t>) return GetCurrentRandomInstance().Range(min, max);
        else if constexpr (std::same_as<T, std::int64_t>) return WideRange(min, max);
        else {
            static_assert(std::floating_point<T>, "Type not supported");
            return static_cast<T>((static_cast<double>(max) - min) * NextDouble() + min);
        }
    }
    template <class T> static T Next(T max) { return Range(T{}, max); }

    /// The same number for the same seeds, whatever was drawn before. Without seeds it is a draw like any other.
    static std::int32_t Range(std::int32_t min, std::int32_t max, const std::vector<NbMethods::SeedValue>& seeds);
    /// This one moves the shared source on by one draw in any case.
    static float Range(float min, float max, const std::vector<NbMethods::SeedValue>& seeds);

private:
    static std::int64_t WideRange(std::int64_t min, std::int64_t max);
    inline static bool testRequestsUse = false;
};

namespace NbTime {

/// Distinct numbers below a limit, in the order drawn.
std::vector<std::int32_t> GetUniqueRandomNumber(std::int32_t maxNumExclusive, std::int32_t size);

} // namespace NbTime
