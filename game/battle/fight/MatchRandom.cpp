#include "game/battle/fight/MatchRandom.h"

#include "game/opponents/CassetteController.h"

namespace TDCore {
namespace {

enum class Stream : std::uint64_t { Match, Combat, OpponentsBossRounds };

/// Returns a different seed for each stream. Otherwise, the number that draws a card would also decide a hit.
std::uint64_t SeedOf(Stream stream, std::uint64_t seed) {
    return seed ^ (static_cast<std::uint64_t>(stream) * 0xD1B54A32D192ED03ull);
}

} // namespace

engine::Random& MatchRandom::Get() {
    static engine::Random random;
    return random;
}

void MatchRandom::Seed(std::uint64_t seed, std::optional<std::uint64_t> recordedSeed) {
    Get().Seed(SeedOf(Stream::Match, seed));
    CassetteController::Seed(SeedOf(Stream::OpponentsBossRounds, recordedSeed.value_or(seed)),
                             SeedOf(Stream::Combat, seed));
}

} // namespace TDCore
