/*
 * Names, checks and judges recordings by their metadata alone. `MakePath` builds the path from
 * other fields, so those must be set first, and `Check` throws when a value is outside its limits.
 * `Deck` joins the parallel card arrays, where one index means one card, into match cards. The win
 * counters feed `PlayerWinPercentage`, which `UserCassetteOutdated` compares with the configured
 * target. `Describe` lists the stored fields under their keys.
 */
#include "game/opponents/recordings/CassetteMetadata.h"

#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/opponents/CassetteController.h"
#include "game/opponents/library/CassetteShelf.h"

namespace {

constexpr std::size_t longestPath = 128;
constexpr float highestCrit = 100;
constexpr int maxTrophies = 10'000'000, maxListedWaves = 10'000;

/// Returns whether the path can be a key of the database and the name of a file.
bool IsPlainName(const std::string& path) {
    // The letters are taken as unsigned because `std::isalnum` is undefined for negative values,
    // which a plain char can hold. Bytes from 128 up are refused, so the locale can't let accented
    // letters through.
    return !path.empty() && path.size() <= longestPath && std::ranges::all_of(path, [](unsigned char letter) {
        return letter < 128 && (std::isalnum(letter) != 0 || letter == '-' || letter == '_');
    });
}

// Level 0 is accepted. Without an inventory, the length of the general `cardLevels` list is the
// upper limit. With one, the id must also be an index of `playerInfoStatic`, and the card's own
// `TopLevel` is the limit.
bool IsCard(int id, int level) {
    if (id < 0 || level < 0 || TDCore::Tower_DB::GetByPlayerInfoStaticID(id) == nullptr) return false;
    if (!Inventory::Available()) return level <= std::ssize(TDCore::Tower_DB::Perks().cardLevels);
    const auto& cards = Inventory::Instance()->playerInfoStatic;
    return id < std::ssize(cards) && level <= cards[id]->TopLevel();
}

// Numbers the keys from 0, so the five values under "cardId" become cardId0 to cardId4.
void DescribeEach(engine::Fields& f, const char* name, auto& values) {
    for (std::size_t i = 0; i < values.size(); ++i) f(fmt::format("{}{}", name, i).c_str(), values[i]);
}

} // namespace

CassetteMetadata::ByCard<int> CassetteMetadata::DefaultCards(int arena) {
    static constexpr ByCard<int> byArena[] = {{0, 1, 2, 3, 5},     {7, 49, 35, 53, 47}, {43, 11, 12, 4, 6},
                                              {36, 13, 33, 16, 8}, {9, 29, 14, 41, 25}, {56, 15, 11, 44, 13},
                                              {13, 17, 16, 52, 38}};
    // An arena outside the table gets the nearest row: -1 gives row 0, and 9 gives row 6.
    return byArena[std::clamp<std::ptrdiff_t>(arena, 0, std::ssize(byArena) - 1)];
}

// A user's recording with game type "Duel", result "Win", version "2", 12 waves, a multiplier of
// 1.5 and uuid "ab12cd34" becomes "Duel-User-Win-2-12-C150-ab12cd34". `Check` only accepts the
// path if its parts keep to letters, digits, '-' and '_'.
std::string CassetteMetadata::MakePath() const {
    return fmt::format("{}-{}{}-C{}-{}", game_type, userRecording ? fmt::format("User-{}-{}-", result, version) : "",
                       wave_reached, Rounding::HalfToEvenInt(critical_mul * 100), uuid);
}

// Stops at the first rule that fails. `CardPerks` isn't tested here, because `Deck` drops skills
// that don't fit.
void CassetteMetadata::Check() const {
    const auto demand = [](bool holds, const char* what) {
        if (!holds) throw std::invalid_argument(fmt::format("The recording has {}", what));
    };
    demand(IsPlainName(path), "an invalid path");
    for (std::size_t slot = 0; slot < CardIds.size(); ++slot) {
        demand(IsCard(CardIds[slot], CardLevels[slot]), "an unknown card or level");
        // The count includes the slot itself, so 1 means that no other slot has this card.
        demand(std::ranges::count(CardIds, CardIds[slot]) == 1, "a duplicate card");
    }
    demand(uuid.empty() || IsPlainName(uuid), "an invalid uuid");
    // NaN fails this too, since its comparisons are false.
    demand(critical_mul >= 0 && critical_mul <= highestCrit, "an invalid critical multiplier");
    demand(trophies >= 0 && trophies <= maxTrophies, "an invalid number of trophies");
    demand(wave_reached >= 0 && wave_reached <= maxListedWaves, "an invalid number of waves");
    demand(player_wins >= 0 && player_loses >= 0 && recording_time >= 0 && last_played >= 0, "a negative counter");
}

std::vector<MatchCard> CassetteMetadata::Deck() const {
    std::vector<MatchCard> deck;
    for (std::size_t slot = 0; slot < CardIds.size(); ++slot) {
        // The skill may have been removed from the game since.
        const TDCore::LevelPerk* skill = TDCore::LevelPerk_DB::GetByStaticPerkId(CardPerks[slot]);
        // A skill of another tower is replaced by -1, just like an unknown one, so the card itself
        // stays usable.
        const bool fits = skill != nullptr && skill->towerStaticId == CardIds[slot];
        deck.push_back({.id = CardIds[slot], .level = CardLevels[slot], .skill = fits ? CardPerks[slot] : -1});
    }
    return deck;
}

// ---------------------------------------------------------------- players' results against the recording

std::int64_t CassetteMetadata::PlayerWinRatio100() const {
    // A recording that was never played also gets 1. Otherwise, 3 wins and 2 losses give 150,
    // computed in 64 bits so that the product can't overflow.
    if (player_wins == 0) return 1;
    return player_loses == 0 ? 1'000'000'000 : std::int64_t{player_wins} * 100 / player_loses;
}

// Without plays, the result is a neutral 50. The division truncates: 2 wins and 1 loss give 66.
int CassetteMetadata::PlayerWinPercentage() const {
    return Plays() == 0 ? 50 : static_cast<int>(std::int64_t{player_wins} * 100 / Plays());
}

// The tolerance shrinks as plays add up: under 5 plays nearly anything passes, under 10 the
// difference must be below 20, and from then on below 10. With a target of 60, an actual 45 passes
// after 8 plays but not after 12.
bool CassetteMetadata::IsWithinAcceptablePlayerWinPercentage(float target, float actual, std::int64_t sampleSize) {
    // Players who win practically always are a clear sign after just 3 plays, unless the target
    // asks for that.
    if (target < 99 && actual >= 99 && sampleSize > 2) return false;
    return sampleSize < 5 || std::abs(target - actual) < (sampleSize < 10 ? 20 : 10);
}

bool CassetteMetadata::UserCassetteOutdated() const {
    if (!NbGameManager::settings.onlyFaceUserCassettes || !user_cassettes_only_mode) return false;
    const std::int64_t now = NbGameManager::GetUtcNowTicks(), day = engine::Clock::ticksPerDay;
    if (now - recording_time > 7 * day) return true;
    // A recording from another version stays as long as it was played within the last day, and
    // then still has to pass the difficulty test.
    if (version != CassetteShelf::Version() && now - last_played > day) return true;
    const auto& config = CassetteController::Instance().userCassetteConfig;
    const float target = config ? config->GetTargetPlayerWinPercentage(game_type) : 0;
    // Without a target, the difficulty can't be judged.
    return target > 0 &&
           !IsWithinAcceptablePlayerWinPercentage(target, static_cast<float>(PlayerWinPercentage()), Plays());
}

std::string CassetteMetadata::ToString() const {
    return fmt::format("path is null? {}, path: {}, arena: {}, game_type: {}, playerWinRatio100: {}",
                       path.empty() ? "True" : "False", path, arena, game_type, PlayerWinRatio100());
}

// `address` and `isSeed` are left out because they aren't stored. Renaming a key here would
// separate the field from data saved under the old one.
void CassetteMetadata::Describe(engine::Fields& f) {
    f("path", path)("arena", arena);
    DescribeEach(f, "cardId", CardIds);
    DescribeEach(f, "cardLevel", CardLevels);
    DescribeEach(f, "cardName", CardNames);
    DescribeEach(f, "boss", Bosses);
    f("game_type", game_type)("critical_mul", critical_mul)("opp_critical_mul", opp_critical_mul);
    f("attack_level", attack_level)("defense_level", defense_level);
    f("opp_attack_level", opp_attack_level)("opp_defense_level", opp_defense_level);
    f("version", version)("wave_reached", wave_reached)("result", result)("player_name", player_name);
    f("trophies", trophies)("uuid", uuid)("player_wins", player_wins)("player_loses", player_loses);
    f("userRecording", userRecording)("user_cassettes_only_mode", user_cassettes_only_mode);
    f("recording_time", recording_time)("last_played", last_played)("is_dev_mode", is_dev_mode)("pinch", pinch);
    f("total_time_played", total_time_played);
    DescribeEach(f, "cardPerk", CardPerks);
}
