#pragma once

#include "tools/league/League.h"

#include <map>

/// What a league's matches say about cards, bosses and pace. Nothing in it depends on the machine.
class Standings {
public:
    Standings(std::vector<League::Played> matches, bool isCoop);

    void Print(bool eachMatch) const;
    void PrintJson(bool eachMatch) const;

    struct Tally {
        int of = 0, hits = 0;
        void Add(bool hit) { ++of, hits += hit ? 1 : 0; }
        double Percent() const;
        /// The share that it very likely has at least: luck in a few matches doesn't make it large.
        double SurePercent() const;
    };
    /// In order, so that any share of them can be read.
    struct Spread {
        std::vector<float> values;
        void Add(float value) { values.insert(std::ranges::upper_bound(values, value), value); }
        float At(int percent) const;
    };
    struct Pace {
        Spread seconds, longestCalm, lastWave;
        Tally lowerWon, withBoss, endedByBoss, leadChanged, comebacks;
        Tally fellAtOnce;               ///< Of the duels that creeps ended.
        Tally fourStars, fiveStars;     ///< Of boards.
        Tally earlyThreat, pastWaveTen; ///< A creep passed the first third of its road within a minute.
        int leadChanges = 0;
        int mostStars = 0;
        double furthestShares = 0;
        void Add(const League::Played& match);
        double PercentOfGoodLength() const;
    };

    using Pair = std::pair<int, int>;
    std::vector<Pair> StrongestPairs(std::size_t count) const;
    /// How often the two may be expected to win together, from 0 to 1. Where they have few matches, the partner's own
    /// count.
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
    std::map<std::string, Tally> bosses; ///< How often one who came ended the match.
};
