#include "engine/core/Text.h"
#include "tools/league/Careers.h"
#include "tools/league/League.h"
#include "tools/league/Workers.h"

#include <charconv>

namespace {

constexpr const char* usage = R"(Plays matches of bots without a window, and tells who won and how long they took.

  --matches N             how many (100)
  --seed N                of the first; the others count on from it (1)
  --jobs N                processes (one for each core)
  --coop                  together instead of against each other
  --trophies N            both play the same deck of the bots there, against that arena's bosses
  --list                  a line for each match
For the lower side, and with "--upper-" in the place of "--" for the other:
  --driver NAME           the class that plays: GoapManager, HeuristicAIManager, BeginnerDriver (RandomDriver)
  --deck ID,ID,ID,ID,ID   its cards (others in every match)
  --level N               of its cards (0)
Or, with --seed, --jobs and --list:
  --beginners N           so many new players with the starter cards play their first twelve matches, against
                          whomever the menu gives them
)";

int Number(std::string_view text, int least) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    if (error != std::errc() || end != text.end() || number < least)
        throw std::invalid_argument(fmt::format("'{}' is no number from {} on", text, least));
    return number;
}

std::vector<int> Deck(std::string_view text) {
    std::vector<int> cards;
    for (const std::string_view card : engine::text::Split(text, ',')) cards.push_back(Number(card, 0));
    if (cards.size() != MatchSide::deckSize) throw std::invalid_argument("A deck has five cards");
    return cards;
}

struct Request {
    League league{.jobs = Workers::Cores()};
    int beginners = 0;
    bool list = false;

    explicit Request(const std::vector<std::string_view>& words) {
        for (auto word = words.begin(); word != words.end(); ++word) {
            const std::string_view option = *word;
            const auto value = [&] {
                if (++word == words.end()) throw std::invalid_argument(fmt::format("{} needs a value", option));
                return *word;
            };
            League::Entrant& entrant = option.starts_with("--upper-") ? league.upper : league.lower;
            if (option == "--matches") league.matches = Number(value(), 1);
            else if (option == "--seed") league.firstSeed = Number(value(), 0);
            else if (option == "--jobs") league.jobs = Number(value(), 1);
            else if (option == "--beginners") league.matches = Careers::length * (beginners = Number(value(), 1));
            else if (option == "--trophies") league.trophies = Number(value(), 0);
            else if (option == "--coop") league.type = MatchType::Coop;
            else if (option == "--list") list = true;
            else if (option == "--driver" || option == "--upper-driver") entrant.driver = value();
            else if (option == "--deck" || option == "--upper-deck") entrant.deck = Deck(value());
            else if (option == "--level" || option == "--upper-level") entrant.level = Number(value(), 0);
            else throw std::invalid_argument(usage);
        }
    }
};

using Results = std::vector<League::Played>;

const char* Verdict(MatchResult result, bool isCoop) {
    if (isCoop && result == MatchResult::Lose) return "played out";
    return std::array{"broken off", "lower won", "upper won", "not playable"}.at(static_cast<std::size_t>(result));
}

void PrintSpread(const char* what, const Results& results, auto figure) {
    std::vector<float> all;
    for (const League::Played& played : results) all.push_back(static_cast<float>(played.*figure));
    std::ranges::sort(all);
    const auto at = [&](std::size_t percent) { return all[(all.size() - 1) * percent / 100]; };
    fmt::print("{:<12}{:>9.4g}{:>9.4g}{:>9.4g}{:>9.4g}{:>9.4g}\n", what, at(0), at(10), at(50), at(90), at(100));
}

void Print(const Request& request, const Results& results) {
    const bool isCoop = request.league.type == MatchType::Coop;
    if (request.list)
        for (const League::Played& played : results)
            fmt::print("seed {}\t{}\t{:.2f} s\twave {}\t{}\t{}\n", played.seed, Verdict(played.result, isCoop),
                       played.seconds, played.wave, fmt::join(played.lowerDeck, ","), fmt::join(played.upperDeck, ","));
    for (const MatchResult result : {MatchResult::Win, MatchResult::Lose, MatchResult::Draw, MatchResult::None})
        if (const auto count = std::ranges::count(results, result, &League::Played::result); count > 0)
            fmt::print("{:<12}{:>9}{:>7.1f} %\n", Verdict(result, isCoop), count, 100.0 * count / results.size());
    if (results.empty()) return;
    fmt::print("\n{:<12}{:>9}{:>9}{:>9}{:>9}{:>9}\n", "", "least", "10 %", "median", "90 %", "most");
    PrintSpread("seconds", results, &League::Played::seconds);
    PrintSpread("waves", results, &League::Played::wave);
    PrintSpread("CPU seconds", results, &League::Played::cpuSeconds);
}

int PlayCareers(const Request& request) {
    const auto played = Careers::Play(request.beginners, request.league.firstSeed, request.league.jobs);
    Careers::Print(played, request.list);
    return std::ssize(played) == request.league.matches ? 0 : 1;
}

} // namespace

int main(int argc, char** argv) try {
    const Request request({argv + 1, argv + argc});
    if (request.beginners > 0) return PlayCareers(request);
    const Results results = request.league.Play();
    Print(request, results);
    const auto failed = request.league.matches - std::ranges::count(results, 0, &League::Played::errors);
    if (failed > 0) fmt::print(stderr, "{} matches had errors or were never finished\n", failed);
    return failed > 0 ? 1 : 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
}
