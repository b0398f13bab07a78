/*
 * Checks which tapes may be drawn as opponents, using small shelves whose tapes are named by
 * single letters. Most tests draw hundreds of times with a fixed seed and compare the names that
 * came up, so an expected string such as "defgh" lists the tapes that are eligible, not their
 * order or frequency. PruneMetadatas filters a shelf before the draw, while SelectTape applies
 * difficulty and history. The last test reads trophy ranges from bucket names.
 */
#include "game/opponents/library/TapeSelector.h"
#include "engine/core/Random.h"
#include "game/opponents/library/CassetteShelf.h"
#include "tests/opponents/recordings/Tapes.h"

#include <gtest/gtest.h>

using enum CassetteDifficulty;

namespace {

/// Returns tapes named "a", "b" and so on. Players have beaten "a" least often, so it seems the hardest. But it also
/// reached the fewest waves, which makes it seem the easiest.
TapeSelector::Tapes Shelf(int count) {
    TapeSelector::Tapes tapes;
    // Counts down, so the last letter comes first: in Shelf(9), index 0 is "i" and index 6 is "c".
    for (int i = count - 1; i >= 0; --i) {
        CassetteMetadata& tape = tapes.emplace_back(Tapes::About({static_cast<char>('a' + i)}));
        tape.player_wins = tape.wave_reached = i;
        tape.player_loses = 10;
        tape.isSeed = true;
    }
    return tapes;
}

// Returns the drawn names in alphabetical order, since the set sorts them, or an empty string if
// no draw gave a tape. With 300 draws from at most 11 tapes, an evenly drawn tape is practically
// certain to appear.
std::string AllDrawn(const TapeSelector& choice, const TapeSelector::Tapes& tapes) {
    engine::Random chance(1);
    std::set<std::string> drawn;
    for (int i = 0; i < 300; ++i)
        if (const auto tape = choice.SelectTape(tapes, chance).tape) drawn.insert(tape->path);
    return fmt::format("{}", fmt::join(drawn, ""));
}

} // namespace

TEST(TapeSelector, StreakChoosesEasyOrHardTapes) {
    TapeSelector::Tapes tapes = Shelf(9);
    tapes.front().pinch = true; // the tape named "i"
    // Without "i", eight tapes remain, and easy or hard takes five from one end. A limit of 0
    // still leaves one tape, and a limit above the shelf's size takes the whole shelf. In the last
    // case the history removes "a" to "c", so the hard choice moves on to the next five.
    const std::pair<TapeSelector, const char*> cases[] = {
        {{}, "abcdefgh"},
        {{.difficulty = Easy}, "defgh"},
        {{.difficulty = Hard}, "abcde"},
        {{.difficulty = Hard, .useWavesForDifficulty = true}, "defgh"},
        {{.difficulty = Easy, .topEasyOrHardTapes = 0}, "h"},
        {{.difficulty = Easy, .topEasyOrHardTapes = 9}, "abcdefgh"},
        {{.difficulty = Hard, .streakModifiesCassetteSelection = false}, "abcdefgh"},
        {{.difficulty = Pinch}, "i"},
        {{.difficulty = Pinch, .usePinchTapes = false}, "abcde"},
        {{.previousMatchupRecordingID = "a", .recordingIdHistory = {"b", "c"}, .difficulty = Hard}, "defgh"},
    };
    for (const auto& [choice, expected] : cases) EXPECT_EQ(AllDrawn(choice, tapes), expected);
    // Index 6 is "c", which now has 2 wins and 1 loss, so 3 games. The others have at least 10.
    tapes[6].player_loses = 1;
    EXPECT_EQ(AllDrawn({.onlyFaceUserCassettes = true}, tapes), "c") << "this tape has hardly been played";
}

TEST(TapeSelector, StartsOverWhenLittleIsNew) {
    engine::Random chance(1);
    // One tape is new in both rounds. As 1 of 10 it is enough and must be drawn; as 1 of 11 it is
    // too little, so the history is dropped and the whole shelf counts again.
    for (const int count : {10, 11}) {
        TapeSelector choice;
        for (const CassetteMetadata& met : Shelf(count - 1)) choice.recordingIdHistory.push_back(met.path);
        EXPECT_EQ(choice.SelectTape(Shelf(count), chance).needsToResetRecordingIdHistory, count == 11);
        EXPECT_EQ(AllDrawn(choice, Shelf(count)), count == 11 ? "abcdefghijk" : "j");
    }
    // The previous opponent isn't drawn again even if there is no other.
    EXPECT_EQ(AllDrawn({.previousMatchupRecordingID = "a"}, Shelf(1)), "");
}

TEST(TapeSelector, FloodCannotDisplaceShippedTapes) {
    TapeSelector::Tapes tapes = Shelf(26);
    // Marks "a", "b" and "c" as shipped, so 23 of the 26 tapes come from players.
    for (CassetteMetadata& tape : tapes) tape.isSeed = tape.path < "d";
    const auto countOfHis = [&](const TapeSelector& choice) {
        engine::Random chance(1);
        int count = 0;
        for (int i = 0; i < 1200; ++i) count += choice.SelectTape(tapes, chance).tape.value().isSeed ? 0 : 1;
        return count;
    };
    // Players' tapes get about a third of 1200 draws despite being 23 of 26. An easy draw takes
    // none of them, although they have the most wins. Only the last setting draws them by their
    // share, about 1061.
    EXPECT_NEAR(countOfHis({}), 400, 60);
    EXPECT_EQ(countOfHis({.difficulty = Easy}), 0);
    EXPECT_NEAR(countOfHis({.onlyFaceUserCassettes = true}), 1200 * 23 / 26, 60);
}

TEST(TapeSelector, SkipsForbiddenOpponents) {
    TapeSelector::Tapes tapes = Shelf(4);
    tapes[0].is_dev_mode = true;
    tapes[1].player_name = "Ada", tapes[1].uuid = "12345678";
    tapes[2].CardIds[0] = 7, tapes[2].version = "6_0";
    // The shelf runs from "d" at index 0 to "a" at index 3. The tape from dev mode is dropped
    // unless it is asked for by id, and ids match a path or a uuid and override the nickname rule.
    // Nicknames are compared without regard to case.
    const std::pair<TapeSelector, const char*> cases[] = {
        {{}, "abc"},
        {{.nickname = "aDA"}, "ab"},
        {{.disabledCards = {7}}, "ac"},
        {{.allowedCards = {{5, 3, 2, 1, 0}}}, "ac"},
        {{.requiredCards = {7, 1}}, "b"},
        {{.version = "6_0"}, "b"},
        {{.nickname = "Ada", .ids = "d, 12345678"}, "cd"},
    };
    for (const auto& [choice, expected] : cases) EXPECT_EQ(AllDrawn({}, choice.PruneMetadatas(tapes)), expected);
}

TEST(CassetteShelf, ReadsOnlyValidBuckets) {
    EXPECT_EQ(CassetteShelf::GetMinMaxFromTrophyBucket("bucket_300-599"), std::pair(300, 599));
    EXPECT_EQ(CassetteShelf::GetMinMaxFromTrophyBucket("4"), std::pair(4, 4));
    for (const char* text : {"", "bucket_300", "bucket_a-b", CassetteShelf::noBucket})
        EXPECT_THROW(CassetteShelf::GetMinMaxFromTrophyBucket(text), std::invalid_argument) << text;
}
