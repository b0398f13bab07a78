#include "game/opponents/matchups/OpponentProfile.h"

#include "game/battle/match/MatchDescription.h"
#include "game/opponents/matchups/NameGenerator.h"
#include "tests/cards/Collection.h"

using BotProfiles = Collection;

TEST_F(BotProfiles, BotNamesAreRecognized) {
    int vips = 0;
    for (int i = 0; i < 500; ++i) {
        const std::string name = NameGenerator::GenerateName(NameGenerator::MaxBotNameLen, true);
        ASSERT_TRUE(NameGenerator::CanBeBotName(name)) << name;
        vips += NameGenerator::AiNameIsVip(name, OpponentProfile::vipChance);
        const std::string players = NameGenerator::GenerateName(20, false);
        EXPECT_FALSE(NameGenerator::CanBeBotName(players)) << players;
    }
    EXPECT_NEAR(vips, 75, 35);

    for (const auto& [name, isBot] : {std::pair("AGILEBADGER7", true),
                                      {"AgileBadger123", false},
                                      {"AgileBadger", false},
                                      {"bravelittleturret", true},
                                      {"42", false},
                                      {"", false}})
        EXPECT_EQ(NameGenerator::CanBeBotName(name), isBot) << name;
    EXPECT_FALSE(NameGenerator::GenerateName(3, true).empty()) << "a limit that no name meets must not hang the game";

    // The character code of "d" is 100. It gives the seed 0, for which the generator's first number is 72.
    EXPECT_FALSE(NameGenerator::AiNameIsVip("d", 0.715f));
    EXPECT_TRUE(NameGenerator::AiNameIsVip("d", 0.725f));
}

TEST_F(BotProfiles, NeverHaveThePlayersName) {
    user->SetNickname("notabot");
    MatchSide bot;
    for (int i = 0; i < 10'000; ++i) {
        OpponentProfile::Instance().SetProfile(bot, {});
        ASSERT_NE(bot.name, "NotABot") << "match " << i;
    }
}

TEST_F(BotProfiles, OnlyRealBadWordsAreRefused) {
    for (const char* name :
         {"Anushka",    "anushka",        "ANUSHKA",      "xXAnushka99", "99 anushka", "AnushkaSharma", "anushkasharma",
          "harshit07",  "HarshitSingh",   "harshitsingh", "Nazia",       "nazia_1",    "Dickens",       "Hancock",
          "ArsenalFan", "ShantanuSharma", "NightWatch",   "DianaLee",    "Wankhede",   "RishitSharma",  "Yoshitaka"})
        EXPECT_FALSE(NameGenerator::IsObjectionable(name)) << name;
    for (const char* name :
         {"AnushkaShit", "anushkashit", "NaziArmy", "NAZIARMY", "naziarmy", "HarSHIT", "DickEns", "IShitA", "FuCkYou",
          "xAnusHka", "NaziNazia", "AnuS", "BigDick99", "ShitHarshit", "FuckDickens"})
        EXPECT_TRUE(NameGenerator::IsObjectionable(name)) << name;
}

TEST_F(BotProfiles, TrophiesArePlausible) {
    const struct {
        OpponentProfile::Origin origin;
        int player, fewest, most;
    } cases[] = {
        {{}, 1200, 1185, 1215},
        {{}, 5, 0, 20},
        {{.maxTrophy = 3000}, 3100, 2751, 3000},
        {{.specialEvent = true}, 9000, 0, 3999},
        {{.cassetteTrophies = 20}, 700, 0, 70},
        {{.cassetteTrophies = 6000}, 3500, 3000, 4999},
        {{.cassetteTrophies = 6000}, 5000, 4800, 5200},
    };
    for (const auto& each : cases) {
        std::set<int> seen;
        for (int i = 0; i < 200; ++i) seen.insert(OpponentProfile::CalculateTrophies(each.origin, each.player));
        EXPECT_GE(*seen.begin(), each.fewest) << each.player;
        EXPECT_LE(*seen.rbegin(), each.most) << each.player;
        EXPECT_GT(*seen.rbegin() - *seen.begin(), (each.most - each.fewest) * 3 / 4) << each.player;
    }
}
