/*
 * Checks that random draws can be repeated. Range and NextInt draw from one shared sequence that
 * SetGlobalSeed restarts, and GetFreshRandomInstance gives a separate generator at the start of
 * the same sequence. Draws with a seed list depend on the list instead.
 */
#include "game/core/utilities/NbRandom.h"

#include <gtest/gtest.h>
#include <set>

namespace {

TEST(SharedRandom, RepeatsFromSeedAndStaysInRange) {
    NbRandom::SetGlobalSeed(42);
    engine::Random fresh = NbRandom::GetFreshRandomInstance();
    std::set<std::int32_t> seen;
    for (int i = 0; i < 200; ++i) {
        const std::int32_t drawn = NbRandom::Range(0, 5);
        EXPECT_EQ(drawn, fresh.Range(0, 5));
        seen.insert(drawn);
    }
    EXPECT_EQ(seen, (std::set<std::int32_t>{0, 1, 2, 3, 4}));
    // The upper bound is left out of the draw, except that an empty range gives its lower bound.
    EXPECT_EQ(NbRandom::Range(3, 3), 3);
    EXPECT_THROW(NbRandom::Range(4, 3), std::invalid_argument);
    for (int i = 0; i < 100; ++i) {
        const std::int64_t wide = NbRandom::Range<std::int64_t>(-10'000'000'000, 10'000'000'000);
        EXPECT_TRUE(wide >= -10'000'000'000 && wide < 10'000'000'000);
    }
}

TEST(SharedRandom, SeededDrawsDontAdvanceSharedSequence) {
    NbRandom::SetGlobalSeed(7);
    // Taken from the separate generator before the seeded draws, to prove later that they left the
    // shared sequence at its first number.
    const std::int32_t next = NbRandom::GetFreshRandomInstance().NextInt();
    const std::int32_t drawn = NbRandom::Range(0, 1'000'000, {1, std::string("a")});
    EXPECT_EQ(NbRandom::Range(0, 1'000'000, {1, std::string("a")}), drawn);
    EXPECT_NE(NbRandom::Range(0, 1'000'000, {2, std::string("a")}), drawn);
    EXPECT_EQ(NbRandom::NextInt(), next);
    EXPECT_EQ(NbRandom::Range(0.0f, 9.0f, {5}), NbRandom::Range(0.0f, 9.0f, {5}));
    EXPECT_THROW(NbMethods::Hash(std::vector<NbMethods::SeedValue>{}), std::invalid_argument);
}

TEST(SharedRandom, UniqueNumbersAreUnique) {
    const auto numbers = NbTime::GetUniqueRandomNumber(5, 5);
    EXPECT_EQ(std::set<std::int32_t>(numbers.begin(), numbers.end()), (std::set<std::int32_t>{0, 1, 2, 3, 4}));
    EXPECT_THROW(NbTime::GetUniqueRandomNumber(2, 3), std::invalid_argument);
}

} // namespace
