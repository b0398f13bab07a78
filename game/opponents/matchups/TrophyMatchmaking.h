#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/core/bundles/CatalogCheck.h"

#include <array>
#include <optional>

/// A range of trophies or wins, and how strong the bots in it are.
struct TrophyBracket {
    int expectedArenaMin = 0, expectedArenaMax = 0;
    int trophyBracketMin = 0, trophyBracketMax = 0; ///< The bracket includes both.
    int enemyTrophyDeviation = 0;                   ///< How much the bots' trophies vary.
    float statSuppressor = 1;                       ///< Multiplies the damage of the bot's towers.

    struct Levels {
        int min = 0, max = 0;
    };
    static constexpr std::array rarities{"Common", "Rare", "Epic", "Legendary"};
    std::array<Levels, rarities.size()> levels;

    bool Holds(int trophies) const { return trophyBracketMin <= trophies && trophies <= trophyBracketMax; }
    Levels LevelsOf(std::string_view rarity) const;
    void Describe(engine::Fields& f);
};

/// A bracket with the cards that its bots can have.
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
    float probability = 1; ///< Relative to the other decks of its bracket.
    std::string recordingIDs;
    std::vector<std::string> cardName; ///< Only for people who read the file.
    std::vector<int> cardID, aiGoal;   ///< `aiGoal` is the number of towers of each card that the bot wants.
    int enemyDisplayTrophy = 0;        ///< If above 0, the bot can show about this many trophies.
    float critMultiplier = 1;

    void Describe(engine::Fields& f);
};

struct TrophyMatchmakingCatalog {
    std::vector<TrophyMatchmakingInfo> trophyMatchmaking;

    /// Returns the last bracket that contains the trophies, or nullptr.
    const TrophyMatchmakingInfo* Find(int trophies) const;
    void Describe(engine::Fields& f);
    static const TrophyMatchmakingCatalog& Current();
    void Check(CatalogCheck& check) const;
};

struct TrophyMatchmakingLoadoutCatalog {
    std::vector<TrophyMatchmakingLoadout> trophyLoadout;

    /// Returns the decks for a player with this many trophies, in the order of the file.
    std::vector<const TrophyMatchmakingLoadout*> For(int trophies) const;
    /// Gives a deck the goals of the first catalog entry with the same cards, if there is one.
    void SetGoals(std::vector<MatchCard>& deck) const;
    /// Returns the lowest number of trophies for which there is no deck.
    std::optional<int> FirstGap() const;
    void Describe(engine::Fields& f);

    /// Returns the bots' decks for co-op, a special event or the duel, or an empty catalog if they can't be read.
    /// Except for events, logs a warning if there are numbers of trophies without a deck.
    static TrophyMatchmakingLoadoutCatalog LoadLoadoutCatalog(MatchType type, EventID event = EventID::NoEvent);
};
