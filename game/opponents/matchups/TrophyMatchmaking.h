#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/core/bundles/CatalogCheck.h"

#include <array>
#include <optional>

/// A band of trophies, and how strong the bots in it are.
struct TrophyBracket {
    int expectedArenaMin = 0, expectedArenaMax = 0;
    int trophyBracketMin = 0, trophyBracketMax = 0; ///< Both belong to it.
    int enemyTrophyDeviation = 0;                   ///< How far from the player's the trophies of a bot may lie.
    float statSuppressor = 1;                       ///< Times the damage of the bot's towers.

    struct Levels {
        int min = 0, max = 0;
    };
    static constexpr std::array rarities{"Common", "Rare", "Epic", "Legendary"};
    std::array<Levels, rarities.size()> levels;

    bool Holds(int trophies) const { return trophyBracketMin <= trophies && trophies <= trophyBracketMax; }
    Levels LevelsOf(std::string_view rarity) const;
    void Describe(engine::Fields& f);
};

/// A bracket, with the cards that bots may hold in it.
struct TrophyMatchmakingInfo : TrophyBracket {
    int id = 0, tuningVersion = 0;
    int cardArenaMin = 0, cardArenaMax = 0;
    bool startersAllowed = true, startersOnly = true;
    std::string maxRarity = "Epic";

    void Describe(engine::Fields& f);
};

/// A deck that bots play in a bracket.
struct TrophyMatchmakingLoadout : TrophyBracket {
    int Id = 0;
    float probability = 1; ///< Against the other decks of its bracket.
    std::string recordingIDs;
    std::vector<std::string> cardName; ///< For whoever reads the file.
    std::vector<int> cardID, aiGoal;   ///< For each card, how many of its towers the bot wants.
    int enemyDisplayTrophy = 0;        ///< Above 0: with `useJsonToSetTrophies` the bot shows about so many.
    float critMultiplier = 1;

    void Describe(engine::Fields& f);
};

struct TrophyMatchmakingCatalog {
    std::vector<TrophyMatchmakingInfo> trophyMatchmaking;

    /// The last that holds the trophies, or none.
    const TrophyMatchmakingInfo* Find(int trophies) const;
    void Describe(engine::Fields& f);
    static const TrophyMatchmakingCatalog& Current();
    void Check(CatalogCheck& check) const;
};

struct TrophyMatchmakingLoadoutCatalog {
    std::vector<TrophyMatchmakingLoadout> trophyLoadout;

    /// The decks for a player with so many trophies, in the order of the file.
    std::vector<const TrophyMatchmakingLoadout*> For(int trophies) const;
    /// Gives a deck the goals of the first one with the same cards, if there is one.
    void SetGoals(std::vector<MatchCard>& deck) const;
    /// The fewest trophies for which it has no deck.
    std::optional<int> FirstGap() const;
    void Describe(engine::Fields& f);

    /// That of co-op, of a special event or of the duel. Empty when there is none; a gap in it is named in the log.
    static TrophyMatchmakingLoadoutCatalog LoadLoadoutCatalog(MatchType type, EventID event = EventID::NoEvent);
};
