/*
 * Simulates a player's progress in one of three ways: whole days through `Year::Play`, a list of
 * arena arrivals for many players, or a table of one player's matches. Days come before arrivals
 * if both are asked for, and the table is what remains. Arrivals and the table start a seeded
 * `GameDriver` first, then format the steps from `Career::Play`. An exception ends the program
 * with its message and code 2.
 */
#include "engine/core/Text.h"
#include "tests/support/Career.h"
#include "tools/career/Year.h"
#include "tools/league/Workers.h"

#include <map>

namespace {

constexpr const char* usage =
    R"(Shows, match by match, the progress of a new player who pays nothing and wins half of the matches.

  --matches N   number of matches (100)
  --a-day N     matches per day (8)
  --seed N      seed for the results and the chests (1)
  --days N      simulates this many days instead, with matches that are really fought: 366 take about ten minutes
  --from N      with --days: the first day (20270715)
  --events N    with --days: how many of a day's matches are played in events (none)
  --arrivals N  lists instead, for N such players, each arena that they reach (from 0) and the cards that they have then
  --jobs N      with --arrivals: number of processes (one for each core)
)";

std::string News(const Career::Step& step) {
    std::vector<std::string> news = step.chests;
    if (!step.newCards.empty()) news.push_back(fmt::format("new: {}", fmt::join(step.newCards, ", ")));
    if (!step.upgrades.empty()) news.push_back(fmt::format("upgraded: {}", fmt::join(step.upgrades, ", ")));
    return fmt::format("{}", fmt::join(news, "; "));
}

void Print(const std::vector<Career::Step>& steps) {
    fmt::print("match day      trophies arena  coins cards  level (bot)   crit (bot)  next upgrade\n");
    int match = 0, upgrades = 0, wait = 0, longestWait = 0;
    float farthest = 1;
    for (const Career::Step& step : steps) {
        fmt::print("{:>5}{:>4} {:<5}{:>8}{:>6}{:>7}{:>6}{:>7.1f}{:>6.1f}{:>7.2f}{:>6.2f}{:>5.0f} % {:<14}{}\n", ++match,
                   step.day, step.won ? "won" : "lost", step.trophies, step.arena, step.coins, step.cardsOwned.size(),
                   step.deckLevel, step.botLevel, step.crit, step.botCrit, 100 * step.nearness, step.nextUpgrade,
                   News(step));
        upgrades += static_cast<int>(step.upgrades.size());
        // With upgrades in matches 3 and 5 of 6, `wait` runs 1, 2, 0, 1, 0, 1, so the longest wait
        // is 2. `farthest` is the lowest nearness among matches without an upgrade, and stays 1 if
        // there are none.
        wait = step.upgrades.empty() ? wait + 1 : 0;
        longestWait = std::max(longestWait, wait);
        if (wait > 0) farthest = std::min(farthest, step.nearness);
    }
    fmt::print("\n{} upgrades. At most {} matches in a row had none, and by then the player had at least {:.0f} % of "
               "the next.\n",
               upgrades, longestWait, 100 * farthest);
}

/// Returns a line for each arena that the player reaches: its number, and the cards that the player has by then.
std::string Arrivals(int matches, int matchesPerDay, int seed) {
    GameDriver game({.seed = seed});
    game.StartGame();
    std::string lines;
    // Arena 1 gets no line because the count starts there. The printed number is one lower than
    // the step's: reaching arena 2 prints 1.
    int arena = 1;
    for (const Career::Step& step : Career::Play(matches, matchesPerDay))
        if (step.arena > arena)
            lines += fmt::format("[{}, [{}]]\n", (arena = step.arena) - 1, fmt::join(step.cardsOwned, ", "));
    return lines;
}

} // namespace

int main(int argc, char** argv) try {
    std::map<std::string, int> options{
        {"--matches", 100},   {"--a-day", 8},  {"--seed", 1},     {"--days", 0},
        {"--from", 20270715}, {"--events", 0}, {"--arrivals", 0}, {"--jobs", Workers::Cores()}};
    for (int i = 1; i < argc; i += 2) {
        // Options are pairs of name and value. The name is checked first, because `options[...]`
        // would add an unknown one.
        if (!options.contains(argv[i]) || i + 1 == argc) throw std::invalid_argument(usage);
        // Values below 1 are refused, so a 0 in the table can only mean that the option wasn't
        // given.
        if ((options[argv[i]] = static_cast<int>(engine::text::ParseInt(argv[i + 1]))) < 1)
            throw std::invalid_argument(usage);
    }
    engine::Log::SetLevel(engine::Log::Kind::Error);
    // 20270715 splits into 2027, 7 and 15. The negation turns success into exit code 0.
    if (const int from = options["--from"]; options["--days"] > 0)
        return !Year::Play({engine::DateTime::Of(from / 10000, from / 100 % 100, from % 100), options["--days"],
                            options["--a-day"], options["--seed"], options["--events"]});
    if (const int players = options["--arrivals"]; players > 0) {
        // Each player has their own seed, and `Arrivals` returns text instead of printing it, so a
        // player's lines stay together.
        for (const std::string& lines : Workers::Run(players, options["--jobs"], [&](int player) {
                 return Arrivals(options["--matches"], options["--a-day"], options["--seed"] + player);
             }))
            fmt::print("{}", lines);
        return 0;
    }
    GameDriver game({.seed = options["--seed"]});
    game.StartGame();
    Print(Career::Play(options["--matches"], options["--a-day"]));
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
}
