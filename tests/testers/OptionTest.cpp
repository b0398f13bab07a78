/*
 * Builds options and actions over local variables and drives them by name through SROptions, as
 * the testers' panel would. Values go in as numbers, bools or texts, get converted to the type of
 * the target, and are read back as text. The second test covers an unmet need and an action that
 * throws.
 */
#include "game/core/testers/SROptions.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

namespace {

enum class Weather { Sun, Rain, Snow = 7 };

TEST(Options, AcceptConvertibleValues) {
    GameDriver game;
    int count = 0;
    std::int64_t ticks = 0;
    float share = 1;
    bool on = false;
    Weather weather = Weather::Sun;
    // The options are declared after their targets, so they are destroyed first and don't outlive
    // the variables they point to.
    const testers::Option options[] = {{"Test", "Count", &count},
                                       {"Test", "Ticks", &ticks},
                                       {"Test", "Share", &share, {.min = 0.1, .max = 1}},
                                       {"Test", "On", &on},
                                       {"Test", "Weather", &weather}};
    // Numbers are rounded (2.6 gives 3) and limited to the target's range or the option's own (0
    // gives 0.1 for Share). The Ticks value is above 2^53, so a detour through double would lose
    // its last digit.
    const struct {
        const char* name;
        testers::Value given;
        const char* shown;
    } cases[] = {{"Count", 12, "12"},
                 {"Count", "-7", "-7"},
                 {"Count", 2.6, "3"},
                 {"Count", "99999999999", "2147483647"},
                 {"Ticks", "639000000000000001", "639000000000000001"},
                 {"Share", 0, "0.1"},
                 {"Share", "0.3", "0.3"},
                 {"On", true, "true"},
                 {"Weather", "Rain", "Rain"},
                 {"Weather", 7, "Snow"}};
    for (const auto& [name, given, shown] : cases) {
        SROptions::Set(name, given);
        EXPECT_EQ(SROptions::Get<std::string>(name), shown) << name;
    }
    // Choices come in order of declaration: Snow is third, although its value is 7.
    EXPECT_EQ(options[4].Choices(), (std::vector<std::string>{"Sun", "Rain", "Snow"}));

    game.ExpectError("Count");
    // A text that is no number leaves the target as it was, here at the limit set by the fourth
    // case.
    SROptions::Set("Count", "many");
    EXPECT_EQ(count, 2147483647);
    EXPECT_THROW(SROptions::Set("Cuont", 1), std::invalid_argument);
}

TEST(Options, MissingTargetsAndFailuresAreContained) {
    GameDriver game;
    int count = 5;
    const auto never = +[] { return false; };
    const testers::Option absent{"Test", "Absent", &count, {.needs = never}};
    const testers::Action reset{"Test", "Reset", [&] { count = 0; }, {.needs = never}};
    const testers::Action broken{"Test", "Broken", [] { throw std::runtime_error("out of order"); }};

    // With an unmet need, neither call reaches `count`, and reading gives 0 instead of the 5 it
    // holds.
    SROptions::Set("Absent", 9);
    SROptions::Press("Reset");
    EXPECT_EQ(count, 5);
    EXPECT_EQ(SROptions::Get<int>("Absent"), 0);

    game.ExpectError("out of order");
    SROptions::Press("Broken");
}

} // namespace
