/*
 * Plays further matches with promising cards, and counts how often the lower side wins with them.
 * TryPairs and FindDecks choose the cards, and Play hands them to the league as the lower side's
 * decks and adds the wins to the trials through pointers. Each call of Play moves the league on to
 * new seeds, so the order of calls decides which matches are played.
 */
#include "tools/league/Trials.h"

#include "tests/support/MatchDriver.h"

namespace {

constexpr int matchesOfPair = 300;
constexpr int matchesOfRound = 50, maxRounds = 20;
/// In percent of won matches. A deck below this would take too long to prove itself, so another one replaces it.
constexpr double minPromise = 56;
constexpr int fightersBeside = 3; ///< The minimum number of fighters among a card's four partners.

CardCatalogs ReadCatalogs() {
    const MatchDriver content;
    return CardCatalogs::Read();
}

} // namespace

// The league is a copy, which Play changes freely. The standings are only referenced, and have to
// outlive this object.
Trials::Trials(const League& league, const Standings& standings)
    : league(league), standings(standings), catalogs(ReadCatalogs()) {}

std::vector<Trials::Trial> Trials::TryPairs(int count) {
    std::vector<Trial> trials;
    for (const auto& [one, other] : standings.StrongestPairs(count)) trials.push_back({{one, other}});
    std::vector<Trial*> all;
    // Only takes addresses once the vector is complete, because growing could move the trials.
    for (Trial& trial : trials) all.push_back(&trial);
    Play(all, matchesOfPair);
    return trials;
}

std::vector<Trials::Trial> Trials::FindDecks() {
    std::vector<Trial> trials(catalogs.cards.size());
    std::vector<int> failures(trials.size());
    for (int round = 0; round < maxRounds; ++round) {
        std::vector<Trial*> open;
        for (int card = 0; card < std::ssize(trials); ++card) {
            Trial& trial = trials[card];
            // Nothing has been played in the first round. Later, a deck that keeps winning 60 % is
            // done after 250 matches, when its lower bound exceeds 50 %.
            if (round > 0 && WinsMoreThanHalf(trial)) continue;
            // An empty tally has 0 %, so this also deals the first deck. Assigning a new trial
            // clears the wins of the old deck.
            if (trial.won.Percent() < minPromise) trial = {DeckAround(card, failures[card]++)};
            open.push_back(&trial);
        }
        Play(open, matchesOfRound);
    }
    return trials;
}

/// Returns the card's best partners, and the card itself last. Each failure changes which partners are left out.
std::vector<int> Trials::DeckAround(int card, int failures) const {
    std::vector<int> partners;
    for (const PlayerInfoStatic& each : catalogs.cards)
        if (each.id != card) partners.push_back(each.id);
    std::ranges::stable_sort(partners, std::greater(), [&](int other) { return standings.Promise(card, other); });

    std::vector<int> deck;
    int others = 0;
    for (int place = 0; std::ssize(deck) < MatchSide::deckSize - 1; ++place) {
        const int partner = partners.at(place);
        // The bits of `failures` are the places to leave out: 1 skips the best partner, 2 the
        // second best, and 3 both.
        if (place < maxRounds && (failures >> place & 1) != 0) continue;
        const bool fights = catalogs.cards.at(partner).Fights();
        // Fighters always fit. Only others are counted, and those beyond the limit are passed
        // over.
        if (fights || others++ < MatchSide::deckSize - 1 - fightersBeside) deck.push_back(partner);
    }
    deck.push_back(card);
    return deck;
}

void Trials::Play(const std::vector<Trial*>& trials, int matchesEach) {
    if (trials.empty()) return;
    // Has to come before `matches` changes, since it skips the seeds of the previous run.
    league.firstSeed += league.matches;
    league.matches = matchesEach * static_cast<int>(trials.size());
    league.lowerDecks.clear();
    for (const Trial* trial : trials) league.lowerDecks.push_back(trial->cards);
    // Relies on each deck getting a block of consecutive seeds. With 300 matches each from seed
    // 101, seed 751 belongs to trial 650 / 300 = 2.
    for (const League::Played& match : league.Play())
        trials.at((match.seed - league.firstSeed) / matchesEach)->won.Add(match.result == MatchResult::Win);
}

void Trials::Print(const char* title, const std::vector<Trial>& trials) const {
    fmt::print("\n{:<70}{:>8}{:>9}{:>10}\n", title, "matches", "won", "at least");
    for (const Trial& trial : trials) {
        const auto names = trial.cards | std::views::transform([&](int id) { return catalogs.cards.at(id).name; });
        fmt::print("{:<70}{:>8}{:>7.1f} %{:>8.1f} %\n", fmt::format("{}", fmt::join(names, " + ")), trial.won.of,
                   trial.won.Percent(), trial.won.SurePercent());
    }
    std::fflush(stdout);
}
