#pragma once

#include "game/cards/catalog/CardCatalogs.h"
#include "tools/league/Standings.h"

/// What a league can only suggest, since any one deck or pair is rare in it: these are put to the test, against dealt
/// decks and on seeds that follow the league's, so that the luck which made them stand out counts for nothing.
class Trials {
public:
    struct Trial {
        std::vector<int> cards;
        Standings::Tally won;
    };

    Trials(const League& league, const Standings& standings);

    /// The pairs that won most surely, each with three dealt cards.
    std::vector<Trial> TryPairs(int count);
    /// For each card the deck that has shown to win more than half, or else the last one tried.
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
