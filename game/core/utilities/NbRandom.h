#pragma once

#include "engine/core/Random.h"

#include <concepts>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

namespace NbMethods {

/// Returns a hash of the text that is the same on every run and machine.
std::int32_t Hash(std::string_view text);

using SeedValue = std::variant<std::monostate, std::int32_t, std::int64_t, std::string>;
/// Returns a seed that is the same for the same values, so that draws repeat.
std::int32_t Hash(const std::vector<SeedValue>& seeds);

} // namespace NbMethods

/// The random source for draws that needn't repeat on another device. Combat and decoration have their own sources.
class NbRandom {
public:
    /// Returns whether a test wants some draws of a match to use this source, too.
    static bool TestRequestsUse() { return testRequestsUse; }
    static void SetGlobalSeed(std::int32_t seed, bool testRequestsUse = false);

    static engine::Random& GetCurrentRandomInstance();
    /// Returns a new source that repeats the shared one from its start.
    static engine::Random GetFreshRandomInstance();

    static float NextFloat() { return static_cast<float>(NextDouble()); }
    static double NextDouble() { return GetCurrentRandomInstance().NextDouble(); }
    static std::int32_t NextInt() { return GetCurrentRandomInstance().NextInt(); }

    /// Returns a number from `min` to `max`. Integers are below `max`.
    template <class T> static T Range(T min, T max) {
        if constexpr (std::same_as<T, std::int32_t>) return GetCurrentRandomInstance().Range(min, max);
        else if constexpr (std::same_as<T, std::int64_t>) return WideRange(min, max);
        else {
            static_assert(std::floating_point<T>, "Type not supported");
            return static_cast<T>((static_cast<double>(max) - min) * NextDouble() + min);
        }
    }
    template <class T> static T Next(T max) { return Range(T{}, max); }

    /// Returns the same number for the same seeds, whatever was drawn before. Without seeds, this is a normal draw.
    static std::int32_t Range(std::int32_t min, std::int32_t max, const std::vector<NbMethods::SeedValue>& seeds);
    /// Returns the same number for the same seeds, but also advances the shared source by one draw.
    static float Range(float min, float max, const std::vector<NbMethods::SeedValue>& seeds);

private:
    static std::int64_t WideRange(std::int64_t min, std::int64_t max);
    inline static bool testRequestsUse = false;
};

namespace NbTime {

/// Returns distinct numbers below the limit, in the order in which they were drawn.
std::vector<std::int32_t> GetUniqueRandomNumber(std::int32_t maxNumExclusive, std::int32_t size);

} // namespace NbTime
