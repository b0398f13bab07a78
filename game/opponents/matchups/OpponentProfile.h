#pragma once

#include "game/core/singletons/AbstractSingleton.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

struct MatchSide;

/// Makes up a believable person for a bot. The rules of a match don't read this: what they need is in the match's
/// description.
class OpponentProfile : public AbstractSingleton<OpponentProfile> {
public:
    static constexpr float vipChance = 0.15f;
    static constexpr std::array countries{"France",   "England", "Russia",    "Brazil",  "Japan",
                                          "Portugal", "Egypt",   "Argentina", "USA",     "Netherlands",
                                          "Spain",    "Croatia", "Serbia",    "Uruguay", "Colombia"};

    std::string countryIcon = countries[0];
    std::string Flag() const { return "Country/" + countryIcon; } ///< Returns the picture of the flag.
    /// The trophies and the avatar that each bot showed last, so that its public profile shows the same.
    std::map<std::string, int> historicalUsernameTrophies, historicalUsernameAvatars;

    /// The trophies of the last place on the leaderboard, or 0 if there are free places. Bots usually don't show more,
    /// because players would notice that they are missing there.
    inline static int lastPlaceTrophies = 0;

    /// What a bot's trophies depend on, in addition to the player's.
    struct Origin {
        bool specialEvent = false;
        int cassetteTrophies = -1; ///< The trophies of the recording that the bot replays.
        int maxTrophy = lastPlaceTrophies;
        std::optional<int> trophies = {}; ///< If set, the bot shows exactly these.
    };
    /// Gives a bot that already has its deck a name, a country, trophies, an arena, a level and an avatar.
    void SetProfile(MatchSide& bot, Origin origin);
    /// Turns the bot into the teacher that every new player meets.
    void SetTutorialProfile(MatchSide& bot);

    static int CalculateTrophies(Origin origin, int playerTrophies);
    /// Returns a level near the player's, but no lower than the deck suggests.
    static int CalculateExpLevel(const MatchSide& opponent);
    /// Returns the same avatar for the same name, as long as the bot can choose from the same avatars.
    static int GetRandomOpponentAvatar(const MatchSide& bot);
};
