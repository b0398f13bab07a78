#pragma once

#include "tools/league/League.h"

#include <map>

/// Statistics about the cards, bosses and pace of a league's matches. They don't depend on the machine.
class Standings {
public:
    Standings(std::vector<League::Played> matches, bool isCoop);

    void Print(bool eachMatch) const;
    void PrintJson(bool eachMatch) const;

    struct Tally {
        int of = 0, hits = 0;
        void Add(bool hit) { ++of, hits += hit ? 1 : 0; }
        double Percent() const;
        /// Returns the percentage that the true value very likely exceeds. Luck in a few matches doesn't make it high.
        double SurePercent() const;
    };
    /// Sorted values, so that any percentile can be read.
    struct Spread {
        std::vector<float> values;
        void Add(float value) { values.insert(std::ranges::upper_bound(values, value), value); }
        float At(int percent) const;
    };
    struct Pace {
        Spread seconds, longestCalm, lastWave;
        Tally lowerWon, withBoss, endedByBoss, leadChanged, comebacks;
        Tally fellAtOnce;               ///< Counted among the matches that no boss has ended.
        Tally fourStars, fiveStars;     ///< Counted among all boards.
        Tally earlyThreat, pastWaveTen; ///< Early threat: a creep got past a third of its path in the first minute.
        int leadChanges = 0;
        int mostStars = 0;
        double furthestShares = 0;
        void Add(const League::Played& match);
        double PercentOfGoodLength() const;
    };

    using Pair = std::pair<int, int>;
    std::vector<Pair> StrongestPairs(std::size_t count) const;
    /// Returns how often these two cards are expected to win together, from 0 to 1. If they have few matches together,
    /// this mainly depends on how often the partner wins.
    double Promise(int card, int partner) const;

private:
    struct Card {
        Tally won;
        std::map<int, Tally> wonByArena;
    };

    void AddDeck(const League::Deck& deck, const League::Deck& rival, int arena, bool hasWon);
    const char* Verdict(MatchResult result) const;
    void PrintPace() const;
    void PrintCrescendo() const;
    void PrintCalm() const;
    void PrintDamage() const;
    void PrintCards() const;

    const std::vector<League::Played> matches;
    const bool isCoop;
    std::vector<std::string> cardNames;
    Pace pace;
    std::map<int, Pace> paceByArena;
    std::map<int, Card> cards;
    std::map<Pair, Tally> pairs;
    std::map<std::string, Tally> bosses; ///< How often a boss that appeared has ended the match.
};
