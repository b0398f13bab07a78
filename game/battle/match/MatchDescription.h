#pragma once

#include "game/core/Enums.h"
#include "game/progression/arenas/catalog/ArenaInfo.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct Cassette;
enum class ShutdownCode : int;

/// Files hold the numbers.
enum class MatchType {
    New,     ///< A duel with a bot.
    Rematch, ///< The same opponent again; no trophies are at stake.
    Tutorial,
    Tutorial2,
    Multiplayer, ///< A duel with another player.
    Coop,        ///< Together with a bot.
    MultiplayerCoop,
    SpecialEvent,
    CoopTutorial,
    None,
};

/// A card as it goes into a match.
struct MatchCard {
    int id = 0;
    int level = 0;   ///< From 0.
    int skill = -1;  ///< The `StaticPerkId` of the card perk that was chosen for it, if any.
    int aiLogic = 0; ///< How many of its towers a bot wants to have.

    bool operator==(const MatchCard&) const = default;
    void Describe(engine::Fields& f);
};

/// What one side brings into a match, and who plays it.
struct MatchSide {
    static constexpr int deckSize = 5;

    std::vector<MatchCard> deck;
    float critMultiplier = 1; ///< Grows with a player's experience.
    float damageFactor = 1;   ///< A bot's handicap: above 1 its towers hit harder.
    /// The class of `SideDriver` that plays. Empty: somebody's hands, on this device or on another.
    std::string driver;
    /// An opponent repeats this for as long as he can, without his handicap. Only then does his driver play.
    std::shared_ptr<const Cassette> recording;
    ShutdownCode shutdownReason{}; ///< Why the search has found none.

    std::string name;
    int trophies = 0, arena = 0, expLevel = 0, avatar = 0;
    bool isVip = false;
    bool isFriend = false;   ///< Of the player, who knows better than what is made up of strangers.
    int trophyDeviation = 0; ///< How far from the player's trophies this opponent could have been drawn.

    /// None when the deck doesn't hold the card.
    const MatchCard* FindCard(int cardId) const;
    /// Its place in the deck, or -1.
    int SlotOf(int cardId) const;
    void Describe(engine::Fields& f);
};

/// All that a match starts from. Nothing in a match reads the player's record, so the same description and the same
/// moves end the same way for the menu, a replay, a league and a test.
struct MatchDescription {
    static constexpr int defaultStartingHammers = 90;

    MatchType type = MatchType::None;
    EventID eventId = EventID::NoEvent;
    int eventWins = 0; ///< The player's so far, in that event: they choose its bosses.
    MatchSide player, opponent;
    std::uint32_t seed = 0; ///< Of all chance that decides.
    int startingHammers = defaultStartingHammers;
    float startDelay = 0;  ///< Seconds for which a bot seems to be loading.
    ArenaInfo arena;       ///< What is at stake.
    bool isHost = true;    ///< The guest sees the boards from the other side.
    bool isCustom = false; ///< Friends have met by a code, and play for nothing.
    bool isBoosted = false;
    bool pinchRecordingMode = false; ///< What is recorded of it is kept for players who keep winning with one deck.

    MatchSide& Side(bool isPlayer) { return isPlayer ? player : opponent; }
    const MatchSide& Side(bool isPlayer) const { return isPlayer ? player : opponent; }
    void Describe(engine::Fields& f);
};
