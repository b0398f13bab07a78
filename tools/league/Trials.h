#pragma once

#include "game/cards/catalog/CardCatalogs.h"
#include "tools/league/Standings.h"

/// Tests decks and pairs that seem strong after a league. They play new matches, with seeds that follow the league's,
/// so that earlier luck doesn't count.
class Trials {
public:
    struct Trial {
        std::vector<int> cards;
        Standings::Tally won;
    };

    Trials(const League& league, const Standings& standings);

    /// Tests the pairs that win most reliably, each with three random cards.
    std::vector<Trial> TryPairs(int count);
    /// Returns a deck for each card: one that has proved to win more than half of its matches, or the last one tried.
    std::vector<Trial> FindDecks();

    static bool WinsMoreThanHalf(const Trial& trial) { return trial.won.SurePercent() > 50; }
    void Print(const char* title, const std::vector<Trial>& trials) const;

private:
    std::vector<int> DeckAround(int card, int failures) const;
    void Play(const std::vector<Trial*>& trials, int matchesEach);

    League league;
    const Standings& standings;
    CardCatalogs catalogs;
};
