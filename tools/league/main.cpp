/*
 * Turns the command line into a league of bot matches, plays it and prints the figures. Request
 * parses all options first, so a wrong one stops the program before a match starts. Then main
 * either plays the careers of new players and ends, or plays the league, feeds its results to
 * Standings and, if asked, hands league and standings on to Trials. The exit code is 0 if all went
 * well, 1 if matches failed or are missing, and 2 after an exception.
 */
#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "tools/league/Careers.h"
#include "tools/league/League.h"
#include "tools/league/Standings.h"
#include "tools/league/Trials.h"
#include "tools/league/Workers.h"

#include <charconv>

namespace {

// Request throws this text for an unknown option, and main prints it like other errors. The
// defaults in brackets are plain text, so a change to a default in the code has to be repeated
// here.
constexpr const char* usage =
    R"(Plays matches between bots without a window, and shows how often each card wins, which bosses end
matches, how long these take, how often the lead changes, how high towers grow and how far creeps get.
"Fell at once": matches ended by creeps in which all lives were lost within two seconds.
The same seed gives the same figures.

  --matches N             number of matches (100)
  --seed N                seed of the first match; the others count up from it (1)
  --jobs N                number of processes (one for each core)
  --arena N               arena that cards and bosses come from (all take turns)
  --level N               level of all cards, as players see it (that of the arena's bots)
  --coop                  plays co-op matches; also shows the longest time in which no creep gets past a fifth
                          of its path ("calm")
  --trophies N            both sides play the same deck of the bots at this number, against that arena's bosses
  --brackets              with --trophies: the upper side gets any cards that its bracket allows
  --variants              also shows the lower side's damage by card; a tower's other forms have 1000, 2000 or
                          3000 added to their id
  --event TYPE            the lower side plays a run of Draft, Feature, Mirror, MergeBonus, MoveTowers or TrapMatch
  --wins N                with --event: the matches that it has already won in this run (0)
  --list                  also shows a line for each match
  --json                  prints everything as one JSON object
After the league, on further seeds, and not with --json:
  --pairs N               tests its N strongest pairs, each with three random cards
  --decks                 looks for a deck around each card that reliably wins more than half of its matches
For the lower side. For the upper side, use "--upper-" instead of "--":
  --driver NAME           class that plays: HeuristicAIManager, BeginnerDriver, ThriftyBeginnerDriver,
                          RandomDriver (GoapManager)
  --deck ID,ID,...        up to five cards; missing ones are drawn for each match
  --ahead N               levels that its cards have above those of the league (0)
Instead of a league, with --seed, --jobs and --list:
  --beginners N           N new players with the starter cards play their first twelve matches, against the
                          opponents that the menu gives them; then as many players who seldom upgrade
)";

// Accepts whole decimal numbers that fill the entire text. `from_chars` takes no leading space or
// plus sign and reports an overflow as an error, and the check of `end` refuses leftovers: "12x"
// stops at the x and throws.
int Number(std::string_view text, int least) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    if (error != std::errc() || end != text.end() || number < least)
        throw std::invalid_argument(fmt::format("'{}' must be a number, at least {}", text, least));
    return number;
}

// Checks the form and the count of the IDs, but not whether such cards exist or repeat.
std::vector<int> Deck(std::string_view text) {
    std::vector<int> cards;
    for (const std::string_view card : engine::text::Split(text, ',')) cards.push_back(Number(card, 0));
    if (cards.size() > MatchSide::deckSize) throw std::invalid_argument("A deck can't have more than five cards");
    return cards;
}

struct Request {
    League league{.jobs = Workers::Cores()};
    // 0 means not asked for. It can't be entered, because both options demand at least 1.
    int beginners = 0, pairs = 0;
    bool decks = false, list = false, json = false;

    explicit Request(const std::vector<std::string_view>& words) {
        for (auto word = words.begin(); word != words.end(); ++word) {
            const std::string_view option = *word;
            // Moves the shared iterator on to the value, so that the loop doesn't read it as an
            // option. Flags don't call this and leave the next word alone. `option` is a copy, so
            // the message still names the option after the step.
            const auto value = [&] {
                if (++word == words.end()) throw std::invalid_argument(fmt::format("{} needs a value", option));
                return *word;
            };
            // Chosen for each word, but used just by the options that exist for both sides. The
            // others are compared by their full names, so "--upper-seed" ends in the usage text.
            League::Entrant& entrant = option.starts_with("--upper-") ? league.upper : league.lower;
            if (option == "--matches") league.matches = Number(value(), 1);
            else if (option == "--seed") league.firstSeed = Number(value(), 0);
            else if (option == "--jobs") league.jobs = Number(value(), 1);
            else if (option == "--beginners") beginners = Number(value(), 1);
            else if (option == "--trophies") league.trophies = Number(value(), 0);
            else if (option == "--event")
                league.event = static_cast<EventID>(engine::Enumeration::Of<EventID>().Parse(value()));
            else if (option == "--wins") league.eventWins = Number(value(), 0);
            else if (option == "--arena") league.arena = Number(value(), 0);
            else if (option == "--level") league.level = Number(value(), 1);
            else if (option == "--pairs") pairs = Number(value(), 1);
            else if (option == "--decks") decks = true;
            else if (option == "--json") json = true;
            else if (option == "--coop") league.type = MatchType::Coop;
            else if (option == "--brackets") league.dealsFromBrackets = true;
            else if (option == "--variants") league.countsVariants = true;
            else if (option == "--list") list = true;
            else if (option == "--driver" || option == "--upper-driver") entrant.driver = value();
            else if (option == "--deck" || option == "--upper-deck") entrant.deck = Deck(value());
            else if (option == "--ahead" || option == "--upper-ahead") entrant.levelsAhead = Number(value(), 0);
            else throw std::invalid_argument(usage);
        }
        // Checked after the loop, because the options may come in any order. Trials print plain
        // text, which would spoil the single JSON object.
        if (json && (pairs > 0 || decks)) throw std::invalid_argument(usage);
    }
};

int PlayCareers(const Request& request) {
    bool areComplete = true;
    for (const auto& [driver, who] : {std::pair("ThriftyBeginnerDriver", "Players who seldom upgrade"),
                                      std::pair("BeginnerDriver", "Players who upgrade in three of ten moves")}) {
        const auto played = Careers::Play(driver, request.beginners, request.league.firstSeed, request.league.jobs);
        fmt::print("{}\n", who);
        Careers::Print(played, request.list);
        // Each player should yield `Careers::length` records: if that were 12, 10 players would
        // give 120. One group that falls short is enough for exit code 1.
        areComplete &= std::ssize(played) == Careers::length * request.beginners;
    }
    return areComplete ? 0 : 1;
}

void PlayTrials(const Request& request, const Standings& standings) {
    Trials trials(request.league, standings);
    if (request.pairs > 0) trials.Print("tested pairs", trials.TryPairs(request.pairs));
    if (!request.decks) return;
    const std::vector<Trials::Trial> decks = trials.FindDecks();
    trials.Print("a deck for each card, which is listed last", decks);
    fmt::print("{} of {} cards are in a deck that reliably wins more than half\n",
               std::ranges::count_if(decks, Trials::WinsMoreThanHalf), decks.size());
}

} // namespace

// The try block covers the whole function, so that errors in the options also reach the handler
// below. `argv + 1` skips the program's name.
int main(int argc, char** argv) try {
    const Request request({argv + 1, argv + argc});
    if (request.beginners > 0) return PlayCareers(request);
    const std::vector<League::Played> results = request.league.Play();
    const Standings standings(results, request.league.type == MatchType::Coop);
    if (request.json) standings.PrintJson(request.list);
    else standings.Print(request.list);
    if (request.pairs > 0 || request.decks) PlayTrials(request, standings);
    // Counts from the matches asked for and not from the results, so that a match without a result
    // is a failure too. With 100 matches, 98 results and errors in one of these, 97 are without
    // errors and 3 failed.
    const auto failed = request.league.matches - std::ranges::count(results, 0, &League::Played::errors);
    if (failed > 0) fmt::print(stderr, "{} matches had errors or were never finished\n", failed);
    return failed > 0 ? 1 : 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
}
