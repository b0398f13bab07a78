/*
 * Draws random numbers from one source shared by the whole process, or repeatable ones from seeds
 * that the caller passes. An unseeded draw depends on all the draws before it. A list of seeds is
 * instead turned into text and hashed, and the hash starts a temporary source, so equal seeds give
 * equal numbers.
 */
#include "game/core/utilities/NbRandom.h"

#include "engine/core/Time.h"

#include <algorithm>
#include <array>
#include <cstring>

namespace {
struct Shared {
    std::int32_t seed = static_cast<std::int32_t>(static_cast<std::int64_t>(engine::Clock::SteadySeconds() * 1000));
    // Has to stay below `seed`: members are initialized in the order of their declaration, and
    // this one starts from it.
    engine::Random random{static_cast<std::uint32_t>(seed)};
};
Shared& TheShared() {
    // Created at the first use, so static objects in other files can already draw during their own
    // initialization.
    static Shared shared;
    return shared;
}
} // namespace

void NbRandom::SetGlobalSeed(std::int32_t seed, bool requestsUse) {
    // Kept beside the source so that `GetFreshRandomInstance` can start again from the same point.
    TheShared().seed = seed;
    TheShared().random.Seed(static_cast<std::uint32_t>(seed));
    testRequestsUse = requestsUse;
}

engine::Random& NbRandom::GetCurrentRandomInstance() { return TheShared().random; }
engine::Random NbRandom::GetFreshRandomInstance() {
    return engine::Random(static_cast<std::uint32_t>(TheShared().seed));
}

std::int32_t NbRandom::Range(std::int32_t min, std::int32_t max, const std::vector<NbMethods::SeedValue>& seeds) {
    if (seeds.empty()) return Range(min, max);
    return engine::Random(static_cast<std::uint32_t>(NbMethods::Hash(seeds))).Range(min, max);
}

float NbRandom::Range(float min, float max, const std::vector<NbMethods::SeedValue>& seeds) {
    // Drawn even if seeds replace it, because the shared source must advance by one in both cases.
    double part = NextDouble();
    if (!seeds.empty()) part = engine::Random(static_cast<std::uint32_t>(NbMethods::Hash(seeds))).NextDouble();
    return static_cast<float>(part * (max - min) + min);
}

std::int64_t NbRandom::WideRange(std::int64_t min, std::int64_t max) {
    // Unsigned arithmetic wraps, so even a range wider than the largest signed number gets its
    // true width. From -5 to 5 the width is 10, and random bits of 23 give -5 + 23 % 10 = -2.
    const std::uint64_t width = static_cast<std::uint64_t>(max) - static_cast<std::uint64_t>(min);
    if (width == 0) return min;
    std::array<std::uint8_t, 8> bytes{};
    GetCurrentRandomInstance().Fill(bytes);
    std::uint64_t bits = 0;
    std::memcpy(&bits, bytes.data(), bytes.size());
    return static_cast<std::int64_t>(static_cast<std::uint64_t>(min) + bits % width);
}

std::int32_t NbMethods::Hash(std::string_view text) {
    std::uint32_t hash = 2166136261u;
    // This is the FNV-1a hash. The cast makes bytes above 127 count the same whether `char` is
    // signed or not.
    for (const char c : text) hash = (hash ^ static_cast<std::uint8_t>(c)) * 16777619u;
    return static_cast<std::int32_t>(hash);
}

std::int32_t NbMethods::Hash(const std::vector<SeedValue>& seeds) {
    if (seeds.empty()) throw std::invalid_argument("Range requires at least one seed value");
    std::string text;
    for (const SeedValue& seed : seeds) {
        // Wide numbers are folded by XOR of their halves: 4294967298 has the halves 1 and 2 and
        // adds "3". Words add their own hash, and an empty value adds "0".
        if (const auto* number = std::get_if<std::int32_t>(&seed)) text += std::to_string(*number);
        else if (const auto* wide = std::get_if<std::int64_t>(&seed))
            text += std::to_string(static_cast<std::int32_t>(*wide) ^ static_cast<std::int32_t>(*wide >> 32));
        else if (const auto* word = std::get_if<std::string>(&seed)) text += std::to_string(Hash(*word));
        else text += '0';
    }
    return Hash(text);
}

std::vector<std::int32_t> NbTime::GetUniqueRandomNumber(std::int32_t maxNumExclusive, std::int32_t size) {
    // Without this check, the loop would never end, since it discards repeated numbers until it
    // has enough distinct ones.
    if (maxNumExclusive < size) throw std::invalid_argument("Can't draw more distinct numbers than there are");
    std::vector<std::int32_t> numbers;
    do {
        const std::int32_t drawn = NbRandom::Range(0, maxNumExclusive);
        if (std::find(numbers.begin(), numbers.end(), drawn) == numbers.end()) numbers.push_back(drawn);
    } while (static_cast<std::int32_t>(numbers.size()) < size);
    return numbers;
}
