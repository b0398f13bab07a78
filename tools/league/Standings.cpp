/*
 * Counts the matches of a league once, in the constructor, and afterwards only reads the counts,
 * to print them as tables or as JSON or to rank cards that go well together. Each match enters the
 * overall pace and that of its arena. Unless the league is co-op, a match that was won or lost
 * also enters the tallies of cards and pairs, once from each side. StrongestPairs and Promise are
 * cautious estimates on top of these tallies, so that a few lucky matches don't put a pair ahead.
 */
#include "tools/league/Standings.h"

#include "game/cards/catalog/CardCatalogs.h"
#include "tests/support/MatchDriver.h"

#include <nlohmann/json.hpp>

namespace {

using Json = nlohmann::ordered_json;

// In seconds: a match of 180 to 300 seconds has a good length, and both ends count.
constexpr float shortestGood = 3 * 60, longestGood = 5 * 60;
constexpr std::size_t pairsShown = 10;

// Rounds to one decimal: 1 of 3 gives 333.3, which is rounded to 333 and becomes 33.3. An empty
// whole gives 0, so callers needn't check for groups without matches.
double PercentOf(double part, double whole) { return whole > 0 ? std::round(1000 * part / whole) / 10 : 0; }

// The titles are zero-terminated, because the observer clears the 24 characters of each and fills
// at most 23. Longer titles are therefore cut, and are counted under the shortened name.
std::vector<std::string> BossesOf(const League::Played& match) {
    std::vector<std::string> titles;
    for (int i = 0; i < match.bossesMet; ++i) titles.emplace_back(match.bosses[i].data());
    return titles;
}

Json WinsAsJson(const Standings::Tally& won) { return {{"matches", won.of}, {"wonPercent", won.Percent()}}; }

Json AsJson(const Standings::Spread& spread) {
    return {{"p10", spread.At(10)}, {"median", spread.At(50)}, {"p90", spread.At(90)}};
}

// Used for the whole league and for each arena, so both have the same keys. The share of the road
// is a mean: the sum of the matches' shares, divided by their number.
Json AsJson(const Standings::Pace& pace) {
    return {{"matches", pace.seconds.values.size()},
            {"lowerWonPercent", pace.lowerWon.Percent()},
            {"seconds", AsJson(pace.seconds)},
            {"threeToFiveMinutesPercent", pace.PercentOfGoodLength()},
            {"withBossPercent", pace.withBoss.Percent()},
            {"endedByBossPercent", pace.endedByBoss.Percent()},
            {"fellAtOncePercent", pace.fellAtOnce.Percent()},
            {"leadChanges", pace.leadChanges},
            {"leadChangedPercent", pace.leadChanged.Percent()},
            {"comebackPercent", pace.comebacks.Percent()},
            {"fourStarBoardsPercent", pace.fourStars.Percent()},
            {"fiveStarBoardsPercent", pace.fiveStars.Percent()},
            {"mostStars", pace.mostStars},
            {"firstMinuteRoadPercent", PercentOf(pace.furthestShares, pace.seconds.values.size())},
            {"earlyThreatPercent", pace.earlyThreat.Percent()},
            {"pastWaveTenPercent", pace.pastWaveTen.Percent()},
            {"lastWave", AsJson(pace.lastWave)},
            {"longestCalm", AsJson(pace.longestCalm)}};
}

} // namespace

// ---------------------------------------------------------------- counting

double Standings::Tally::Percent() const { return PercentOf(hits, of); }

// Needs at least one counted match, because it divides by `of`. Three wins in three matches give
// only (3 + 4.5 - 4.5) / 12, or 25 %. With 180 wins in 300 matches, the spread is about 25.8, and
// the result is 51.3 %. The factor 1.0 comes first, so that the product is a floating-point number
// and can't overflow an int.
double Standings::Tally::SurePercent() const {
    constexpr double z = 3; // for the lower end of Wilson's score interval
    const double spread = z * std::sqrt(1.0 * hits * (of - hits) / of + z * z / 4);
    return PercentOf(hits + z * z / 2 - spread, of + z * z);
}

// The tallies have different totals. Most of them grow by one for each match, those of the stars
// by two, and `fellAtOnce` skips matches that a boss has ended.
void Standings::Pace::Add(const League::Played& match) {
    seconds.Add(match.seconds);
    longestCalm.Add(match.longestCalm);
    lastWave.Add(static_cast<float>(match.wave));
    // Draws and aborted matches count as not won here, so the rest of this percentage isn't the
    // upper side's share of wins.
    lowerWon.Add(match.result == MatchResult::Win);
    withBoss.Add(match.bossesMet > 0);
    endedByBoss.Add(match.endedByBoss);
    if (!match.endedByBoss) fellAtOnce.Add(match.fellAtOnce);
    leadChanged.Add(match.leadChanges > 0);
    comebacks.Add(match.isComeback);
    leadChanges += match.leadChanges;
    // Each match has two boards. A board with five stars also counts as one with four, so the
    // first percentage is never below the second.
    for (const int stars : match.mostStars) {
        fourStars.Add(stars >= 4);
        fiveStars.Add(stars >= 5);
        mostStars = std::max(mostStars, stars);
    }
    earlyThreat.Add(match.furthestShare > 1 / 3.0f);
    furthestShares += match.furthestShare;
    pastWaveTen.Add(match.wave > 10);
}

// Takes a value that has occurred, without interpolating. The index is rounded down: of 4 values,
// the median is the one at 3 * 50 / 100 = 1, the second smallest. Relies on Add keeping the values
// sorted.
float Standings::Spread::At(int percent) const {
    return values.empty() ? 0 : std::round(values[(values.size() - 1) * percent / 100]);
}

double Standings::Pace::PercentOfGoodLength() const {
    const auto isGood = [](float each) { return shortestGood <= each && each <= longestGood; };
    return PercentOf(std::ranges::count_if(seconds.values, isGood), seconds.values.size());
}

// The parameter has been moved from when the body runs, so the loops below have to read the
// member.
Standings::Standings(std::vector<League::Played> played, bool isCoop) : matches(std::move(played)), isCoop(isCoop) {
    const MatchDriver content;
    // Names are later looked up by card ID, so this relies on the catalog listing the cards in the
    // order of their IDs, from 0.
    for (const PlayerInfoStatic& card : CardCatalogs::Read().cards) cardNames.push_back(card.name);

    for (const League::Played& match : matches) {
        pace.Add(match);
        paceByArena[match.arena].Add(match);
        // Only the last boss can have ended the match. With three bosses, `left` becomes 2, 1 and
        // 0, and only the third gets a hit. A boss that comes twice in a match is counted twice.
        for (int left = match.bossesMet; const std::string& title : BossesOf(match))
            bosses[title].Add(--left == 0 && match.endedByBoss);
        // Draws and aborted matches say nothing about which deck is better. They have already been
        // counted for the pace and the bosses.
        if (isCoop || (match.result != MatchResult::Win && match.result != MatchResult::Lose)) continue;
        AddDeck(match.lowerDeck, match.upperDeck, match.arena, match.result == MatchResult::Win);
        AddDeck(match.upperDeck, match.lowerDeck, match.arena, match.result == MatchResult::Lose);
    }
}

/// Ignores cards and pairs that both sides have. They win as often as they lose, and would only level out the results.
void Standings::AddDeck(const League::Deck& deck, const League::Deck& rival, int arena, bool hasWon) {
    // If the decks are 1, 2, 3, 4, 5 and 1, 2, 6, 7, 8, the pair of 1 and 2 is ignored, but 1 and
    // 3 count as a pair, because the rival lacks 3. Two equal decks add nothing at all.
    const auto isShared = [&](int card) { return std::ranges::count(rival, card) > 0; };
    for (const int card : deck) {
        // The smaller ID comes first, so each pair is met once and has a single key. Promise has
        // to look it up in the same order.
        for (const int other : deck)
            if (card < other && !(isShared(card) && isShared(other))) pairs[{card, other}].Add(hasWon);
        if (isShared(card)) continue;
        cards[card].won.Add(hasWon);
        cards[card].wonByArena[arena].Add(hasWon);
    }
}

std::vector<Standings::Pair> Standings::StrongestPairs(std::size_t count) const {
    std::vector<Pair> best;
    for (const auto& [pair, won] : pairs) best.push_back(pair);
    // Pairs with equal values stay in the order of the map, by ID, so the ranking is the same in
    // each run.
    std::ranges::stable_sort(best, std::greater(), [&](const Pair& pair) { return pairs.at(pair).SurePercent(); });
    best.resize(std::min(best.size(), count));
    return best;
}

// Acts as if 400 more matches had been played with the expected result. A partner with 300 wins in
// 400 matches gets (300 + 200) / 800 = 0.625. If the pair has won 60 of 100, the result is (60 +
// 250) / 500 = 0.62. A pair that was never counted keeps the partner's value, and an unknown
// partner starts at 0.5. The card's own wins aren't used.
double Standings::Promise(int card, int partner) const {
    constexpr double doubt = 400; // the weight of the expected value, in matches
    const auto towards = [&](double expected, const Tally& won) {
        return (won.hits + doubt * expected) / (won.of + doubt);
    };
    const double alone = cards.contains(partner) ? towards(0.5, cards.at(partner).won) : 0.5;
    const auto together = pairs.find(std::minmax(card, partner));
    return together != pairs.end() ? towards(alone, together->second) : alone;
}

// A co-op match normally ends with a defeat, so that isn't reported as a win of the upper side.
// The texts have to be in the order of the values of MatchResult. A value beyond them throws.
const char* Standings::Verdict(MatchResult result) const {
    if (isCoop && result == MatchResult::Lose) return "played out";
    return std::array{"broken off", "lower won", "upper won", "not playable"}.at(static_cast<std::size_t>(result));
}

// ---------------------------------------------------------------- for people

void Standings::Print(bool eachMatch) const {
    if (eachMatch)
        for (const League::Played& match : matches)
            fmt::print("seed {}\tarena {}\t{}\t{:.2f} s\twave {}\t{}\t{}\t{}\n", match.seed, match.arena,
                       Verdict(match.result), match.seconds, match.wave, fmt::join(match.lowerDeck, ","),
                       fmt::join(match.upperDeck, ","), fmt::join(BossesOf(match), ","));
    PrintCards();
    PrintDamage();
    if (!bosses.empty()) fmt::print("{:<30}{:>8}{:>11}\n", "boss", "came", "ended it");
    for (const auto& [title, ended] : bosses) fmt::print("{:<30}{:>8}{:>9.1f} %\n", title, ended.of, ended.Percent());
    PrintPace();
    PrintCrescendo();
    if (isCoop) PrintCalm();
    // Results that didn't occur get no row. The percentages refer to all matches, including those
    // broken off.
    for (const MatchResult result : {MatchResult::Win, MatchResult::Lose, MatchResult::Draw, MatchResult::None})
        if (const auto count = std::ranges::count(matches, result, &League::Played::result); count > 0)
            fmt::print("{:<12}{:>9}{:>7.1f} %\n", Verdict(result), count, PercentOf(count, matches.size()));
}

void Standings::PrintCards() const {
    if (cards.empty()) return;
    // The 39 spaces are as wide as the three columns before them (22 + 8 + 9), so the arenas'
    // numbers start where the percentages of each row do.
    fmt::print("{:<22}{:>8}{:>9}  by arena\n{:39}", "card", "matches", "won", "");
    for (const auto& [arena, there] : paceByArena) fmt::print("{:>4}", arena);
    for (const auto& [id, card] : cards) {
        fmt::print("\n{:>3} {:<18}{:>8}{:>7.1f} %", id, cardNames.at(id), card.won.of, card.won.Percent());
        // Goes through all arenas of the league, not just those of the card, and fills gaps with
        // blanks. Otherwise later percentages would move into the wrong column.
        for (const auto& [arena, there] : paceByArena)
            if (card.wonByArena.contains(arena)) fmt::print("{:>4.0f}", card.wonByArena.at(arena).Percent());
            else fmt::print("{:>4}", "");
    }
    fmt::print("\n\n{:<30}{:>8}{:>11}\n", "strongest pairs", "matches", "won");
    // The order comes from the cautious estimate, but the plain percentage is shown, so this
    // column needn't be descending.
    for (const Pair& pair : StrongestPairs(pairsShown))
        fmt::print("{:<30}{:>8}{:>9.1f} %\n", cardNames.at(pair.first) + " + " + cardNames.at(pair.second),
                   pairs.at(pair).of, pairs.at(pair).Percent());
    fmt::print("\n");
}

void Standings::PrintDamage() const {
    std::map<int, double> damage;
    // The mean is over all matches, even those in which the form did nothing: 900 damage in one of
    // three matches gives 300. Without `countsVariants` there are no hits, and the table is left
    // out.
    for (const League::Played& match : matches)
        for (const auto& card : match.lowerDamage)
            if (card.hits > 0) damage[card.cardId] += card.damage / std::ssize(matches);
    if (damage.empty()) return;
    fmt::print("{:<8}{:>18}\n", "form", "damage a match");
    for (const auto& [form, mean] : damage) fmt::print("{:<8}{:>18.0f}\n", form, mean);
    fmt::print("\n");
}

void Standings::PrintPace() const {
    const auto printRow = [](const std::string& title, const Pace& row) {
        fmt::print("{:<6}{:>8}{:>7}{:>8}{:>6}{:>9.0f} %{:>9.0f} %{:>10.0f} %{:>12.0f} %{:>9.0f} %{:>12.0f} %\n", title,
                   row.seconds.values.size(), row.seconds.At(10), row.seconds.At(50), row.seconds.At(90),
                   row.PercentOfGoodLength(), row.withBoss.Percent(), row.endedByBoss.Percent(),
                   row.leadChanged.Percent(), row.comebacks.Percent(), row.fellAtOnce.Percent());
    };
    fmt::print("\n{:<6}{:>8}{:>7}{:>8}{:>6}{:>11}{:>11}{:>12}{:>14}{:>11}{:>14}\n", "arena", "matches", "s: 10%",
               "median", "90%", "3-5 min", "with boss", "boss ended", "lead changed", "comebacks", "fell at once");
    for (const auto& [arena, there] : paceByArena) printRow(std::to_string(arena), there);
    // With a single arena, this row would only repeat the one above.
    if (paceByArena.size() > 1) printRow("all", pace);
    fmt::print("\n");
}

void Standings::PrintCrescendo() const {
    const auto printRow = [](const std::string& title, const Pace& row) {
        fmt::print("{:<6}{:>14.0f} %{:>7.0f} %{:>15}{:>23.0f} %{:>12.0f} %{:>13.0f} %\n", title,
                   row.fourStars.Percent(), row.fiveStars.Percent(), row.mostStars,
                   PercentOf(row.furthestShares, row.seconds.values.size()), row.earlyThreat.Percent(),
                   row.pastWaveTen.Percent());
    };
    fmt::print("{:<6}{:>16}{:>9}{:>15}{:>25}{:>14}{:>15}\n", "arena", "boards: 4 stars", "5 stars", "highest tower",
               "first minute: road used", "past a third", "past wave 10");
    for (const auto& [arena, there] : paceByArena) printRow(std::to_string(arena), there);
    if (paceByArena.size() > 1) printRow("all", pace);
    fmt::print("\n");
}

/// Prints how far co-op matches get, and how long nothing threatens. Nobody wins them, so only this matters.
void Standings::PrintCalm() const {
    const auto printRow = [](const std::string& title, const Pace& row) {
        fmt::print("{:<6}{:>20}{:>6}{:>19}{:>8}{:>6}\n", title, row.longestCalm.At(50), row.longestCalm.At(90),
                   row.lastWave.At(10), row.lastWave.At(50), row.lastWave.At(90));
    };
    fmt::print("{:<6}{:>20}{:>6}{:>19}{:>8}{:>6}\n", "arena", "s of calm: median", "90%", "last wave: 10%", "median",
               "90%");
    for (const auto& [arena, there] : paceByArena) printRow(std::to_string(arena), there);
    if (paceByArena.size() > 1) printRow("all", pace);
    fmt::print("\n");
}

// ---------------------------------------------------------------- for programs

void Standings::PrintJson(bool eachMatch) const {
    Json all = AsJson(pace);
    // Creates the lists first, so that readers find an empty array rather than a missing key if
    // there is nothing to list. The key "list" only exists if single matches are asked for.
    for (const char* list : {"arenas", "cards", "strongestPairs", "bosses"}) all[list] = Json::array();
    for (const auto& [arena, there] : paceByArena)
        all["arenas"].emplace_back(Json{{"id", arena}}).update(AsJson(there));
    for (const auto& [id, card] : cards) {
        // The reference stays valid because nothing else is appended to the array before the entry
        // is complete.
        Json& entry = all["cards"].emplace_back(Json{{"id", id}, {"name", cardNames.at(id)}});
        entry.update(WinsAsJson(card.won));
        for (const auto& [arena, won] : card.wonByArena) entry["byArena"][std::to_string(arena)] = WinsAsJson(won);
    }
    for (const Pair& pair : StrongestPairs(pairsShown))
        all["strongestPairs"].emplace_back(Json{{"cards", pair}}).update(WinsAsJson(pairs.at(pair)));
    for (const auto& [title, ended] : bosses)
        all["bosses"].push_back({{"title", title}, {"came", ended.of}, {"endedPercent", ended.Percent()}});
    if (eachMatch)
        for (const League::Played& match : matches)
            all["list"].push_back({{"seed", match.seed},
                                   {"arena", match.arena},
                                   {"result", Verdict(match.result)},
                                   {"seconds", std::round(match.seconds)},
                                   {"wave", match.wave},
                                   {"lowerDeck", match.lowerDeck},
                                   {"upperDeck", match.upperDeck},
                                   {"bosses", BossesOf(match)},
                                   {"endedByBoss", match.endedByBoss},
                                   {"leadChanges", match.leadChanges}});
    fmt::print("{}\n", all.dump());
}
