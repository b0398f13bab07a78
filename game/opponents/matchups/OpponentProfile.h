#pragma once

#include "game/core/singletons/AbstractSingleton.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

struct MatchSide;

/// Whom the player meets in his next match, or met in the last one. It makes up a believable person for a bot; what a
/// match needs of him stands in its description.
class OpponentProfile : public AbstractSingleton<OpponentProfile> {
public:
    static constexpr float vipChance = 0.15f;
    static constexpr std::array countries{"France",   "England", "Russia",    "Brazil",  "Japan",
                                          "Portugal", "Egypt",   "Argentina", "USA",     "Netherlands",
                                          "Spain",    "Croatia", "Serbia",    "Uruguay", "Colombia"};

    std::string countryIcon = countries[0];
    std::string Flag() const { return "Country/" + countryIcon; } ///< The picture.
    /// The trophies and the avatar that each bot has shown in this run, so that he is the same when the player looks
    /// him up.
    std::map<std::string, int> historicalUsernameTrophies, historicalUsernameAvatars;

    /// Of the leaderboard's last place; 0 while it has none. No bot shows more: he would be missed there.
    inline static int lastPlaceTrophies = 0;

    /// Where a bot's trophies come from, besides the player's.
    struct Origin {
        bool specialEvent = false;
        int cassetteTrophies = -1; ///< Of the recording that he repeats.
        int maxTrophy = lastPlaceTrophies;
        std::optional<int> trophies = {}; ///< Shown as they are, where a catalog names them.
    };
    /// Gives a bot that has his deck a name, a country, trophies, an arena, a level and an avatar.
    void SetProfile(MatchSide& bot, Origin origin);
    /// Makes him the teacher that every newcomer meets.
    void SetTutorialProfile(MatchSide& bot);

    static int CalculateTrophies(Origin origin, int playerTrophies);
    /// Near the player's, and no lower than the opponent's own cards.
    static int CalculateExpLevel(const MatchSide& opponent);
    /// The same for the same name, as long as bots may show the same avatars.
    static int GetRandomOpponentAvatar(const MatchSide& bot);
};
