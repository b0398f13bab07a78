/*
 * Decides whether the player has earned a cosmetic, whether a bot may show it, and which text
 * explains how to get it. A `kind` selects the rule, and each method switches on it and reads only
 * the fields that belong to it. The player's side is computed from the saved records and the card
 * inventory on each call, so nothing is cached here. Bots are judged by looser versions of the
 * same rules, partly with random draws, so two calls for the same bot can differ.
 */
#include "game/cosmetics/CosmeticUnlockCondition.h"

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/time/Seasons.h"
#include "game/core/utilities/NbRandom.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CounterFields.h"

namespace {

using enum UnlockConditions;

const UserRecords& Records() { return UserData::Instance()->userDataInfo.counters.userRecords; }

// A boss without a record counts as 0 defeats, and so does the default `bossId` of -1.
int Kills(int bossId) {
    const auto found = Records().AllBossRecords.find(bossId);
    return bossId >= 0 && found != Records().AllBossRecords.end() ? found->second.GetTimesKilled() : 0;
}

// The id is an index into the card list. Callers have to expect nullptr, since an id out of range
// gives no card.
const PlayerInfoStatic* FindCard(int id) {
    const auto& cards = Inventory::Instance()->playerInfoStatic;
    return id >= 0 && id < std::ssize(cards) ? cards[id] : nullptr;
}

/// Returns whether a bot could have owned the pass of `season`. This is partly random.
bool CouldHaveHadPass(int botTrophies, int season) {
    const int seasonsAgo = UserData::PassSeason() - season;
    const float draw = NbRandom::NextFloat();
    if (seasonsAgo == 0 && botTrophies > 2000) return draw > 0.5f;
    // For past seasons, the trophies needed grow with the age of the pass. A bot with 5000
    // trophies passes for certain 4 seasons back (1250 > 1000), but 5 seasons back it has exactly
    // 1000 and only the 10% draw is left. The divisor 1 avoids a division by zero in the current
    // season.
    return draw > 0.9f || botTrophies / (seasonsAgo != 0 ? seasonsAgo : 1) > 1000;
}

} // namespace

void CosmeticUnlockCondition::Describe(engine::Fields& f) {
    f("kind", kind)("bossName", bossName)("bossId", bossId)("minDefeats", minDefeats)("cardId", cardId);
    f("battlePassSeason", battlePassSeason)("battlePassMonths", battlePassMonths);
    f("minWaves", minWaves)("minWins", minWins);
}

int CosmeticUnlockCondition::FindPassSeason(int step) const {
    const int now = UserData::PassSeason();
    // Tries twelve seasons, counting the current one: if that is 40 and `step` is -1, it tries 40
    // down to 29. If no month matches, or none are listed, the fixed `battlePassSeason` is used.
    for (int season = now; std::abs(season - now) < 12; season += step)
        if (std::ranges::count(battlePassMonths, Seasons::MonthOf(season)) > 0) return season;
    return battlePassSeason;
}

bool CosmeticUnlockCondition::ShouldUnlock() const {
    switch (kind) {
    case AlwaysUnlocked: return true;
    // At least one defeat is needed, or a `minDefeats` of 0 would unlock the cosmetic for a boss
    // that was never beaten.
    case DefeatBoss: return Kills(bossId) >= std::max(minDefeats, 1);
    case GetCard: return FindCard(cardId) != nullptr && !FindCard(cardId)->IsLocked();
    case CoopWaves: return Records().allTimeRecords.bestWave >= minWaves;
    case WinGames: return Records().allTimeRecords.victories >= minWins;
    default: return false;
    }
}

std::optional<CosmeticUnlockCondition::Goal> CosmeticUnlockCondition::GetGoal() const {
    // The target is at least 1, because AvatarPrefab divides by it to fill its progress bar.
    if (kind == DefeatBoss) return Goal{std::max(Kills(bossId), 0), std::max(minDefeats, 1)};
    if (kind == WinGames) return Goal{std::max(Records().allTimeRecords.victories, 0), std::max(minWins, 1)};
    return {};
}

bool CosmeticUnlockCondition::ShouldAiUnlock(int botTrophies, bool botIsVip) const {
    if (kind == AlwaysUnlocked) return true;
    if (kind == BuyInShop) return NbRandom::NextFloat() > 0.8f;
    // The two kinds above work without user data. All the cases below may read it, so this check
    // has to stay between them.
    if (!UserData::Available()) return false;
    switch (kind) {
    case DefeatBoss: return Kills(bossId) > 0;
    case GetCard:
        // The player may be one arena short of the card's: for a card of arena 5, arena 4 is
        // enough. Even then, only about half of the draws succeed.
        return FindCard(cardId) != nullptr && UserData::Instance()->Arena() >= FindCard(cardId)->Arena() - 1 &&
               NbRandom::NextFloat() > 0.5f;
    case BattlePass: return botIsVip && CouldHaveHadPass(botTrophies, FindPassSeason(-1));
    // A tenth of the waves is enough, rounded down and then exceeded: for 25 waves, 25 / 10 is 2,
    // so the player needs 3. Wins work the same way with a half.
    case CoopWaves: return Records().allTimeRecords.bestWave > minWaves / 10;
    case WinGames: return Records().allTimeRecords.victories > minWins / 2;
    default: return false;
    }
}

LocText CosmeticUnlockCondition::GetUnlockInfoString(const char* cosmeticTypeTag) const {
    switch (kind) {
    case DefeatBoss:
        return {"CosmeticDefeatBoss",
                {LocalizationManager::GetTextWithTag(fmt::format("UnlockCond{}", bossName), {}, XMLDatabase::Data),
                 std::to_string(minDefeats)}};
    case GetCard:
        if (const PlayerInfoStatic* card = FindCard(cardId)) return {"CosmeticUnlockCard", {card->Name()}};
        // Without a card to name, the text names the type of cosmetic instead. This is the only
        // use of `cosmeticTypeTag`.
        return {"CosmeticUnlockCard2", {LocText(cosmeticTypeTag).Get()}};
    case BuyInShop: return "CosmeticBuyInShop";
    // Searches forward from the current season, whereas ShouldAiUnlock searches backward for a
    // pass that a bot could already have had.
    case BattlePass: return {"CosmeticBattlePass", {std::to_string(FindPassSeason(1))}};
    case TrophyRoad: return "CosmeticTrophyRoad";
    case CoopWaves: return {"CosmeticCoopWaves", {std::to_string(minWaves)}};
    case WinGames: return {"CosmeticWinGames", {std::to_string(minWins)}};
    case SpecialEvent: return "CosmeticSpecialEvent";
    default: return {};
    }
}
