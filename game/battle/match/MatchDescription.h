#pragma once

#include "game/core/Enums.h"
#include "game/progression/arenas/catalog/ArenaInfo.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct Cassette;
enum class ShutdownCode : int;

/// Saved as numbers, so don't change their order.
enum class MatchType {
    New,     ///< A duel with a bot.
    Rematch, ///< The same opponent again. Losing costs no trophies.
    Tutorial,
    Tutorial2,
    Multiplayer, ///< A duel with another player.
    Coop,        ///< A co-op match with a bot as the partner.
    MultiplayerCoop,
    SpecialEvent,
    CoopTutorial,
    None,
};

/// A card in a side's deck for this match.
struct MatchCard {
    int id = 0;
    int level = 0;   ///< Starts at 0.
    int skill = -1;  ///< The `StaticPerkId` of the skill that was chosen for the card, or -1.
    int aiLogic = 0; ///< How many towers of this card a bot tries to have.

    bool operator==(const MatchCard&) const = default;
    void Describe(engine::Fields& f);
};

/// What one side brings into a match, and who plays it.
struct MatchSide {
    static constexpr int deckSize = 5;

    std::vector<MatchCard> deck;
    float critMultiplier = 1; ///< For players, it grows with their experience, except in events.
    float damageFactor = 1;   ///< Multiplies the damage of a bot's towers.
    /// The subclass of `SideDriver` that plays this side. Empty if there is none, as when a person plays.
    std::string driver;
    /// A recording that this side replays first, as long as possible. `damageFactor` doesn't apply to it.
    std::shared_ptr<const Cassette> recording;
    ShutdownCode shutdownReason{}; ///< Why the search for a recording failed.

    std::string name;
    int trophies = 0, arena = 0, expLevel = 0, avatar = 0;
    bool isVip = false;
    /// Whether this is a friend of the player. Screens show a made-up country and level only for strangers.
    bool isFriend = false;
    int trophyDeviation = 0; ///< The largest random deviation of a bot's trophies in a duel.

    /// Returns nullptr if the card isn't in the deck.
    const MatchCard* FindCard(int cardId) const;
    /// Returns the card's position in the deck, or -1.
    int SlotOf(int cardId) const;
    void Describe(engine::Fields& f);
};

/// Everything that a match starts from. The fight doesn't depend on the player's record, so the same description and
/// the same moves have the same result in the menu, a replay, a bot league and a test.
struct MatchDescription {
    static constexpr int defaultStartingHammers = 90;

    MatchType type = MatchType::None;
    EventID eventId = EventID::NoEvent;
    int eventWins = 0; ///< The player's wins in this run of the event. They determine its bosses.
    MatchSide player, opponent;
    std::uint32_t seed = 0; ///< Seeds the random numbers that affect the result.
    int startingHammers = defaultStartingHammers;
    float startDelay = 0;  ///< Seconds for which a bot pretends to be loading.
    ArenaInfo arena;       ///< What is at stake.
    bool isHost = true;    ///< If false, the player sees the boards from the other side.
    bool isCustom = false; ///< Whether friends met by code or invitation. No coins or trophies are at stake then.
    bool isBoosted = false;
    /// Whether the recording made of this match is meant for players who keep winning with the same deck.
    bool pinchRecordingMode = false;

    MatchSide& Side(bool isPlayer) { return isPlayer ? player : opponent; }
    const MatchSide& Side(bool isPlayer) const { return isPlayer ? player : opponent; }
    void Describe(engine::Fields& f);
};
