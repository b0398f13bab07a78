#include "game/battle/match/stakes/Settlement.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MatchReports.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/history/MatchHistoryFile.h"
#include "game/battle/match/stakes/Boosts.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/UnsettledDuel.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/NbRandom.h"
#include "game/economy/Rewards.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

MatchOutcome Settlement::last;

static const MatchDescription& played = GameController::match;

static UserData& Player() { return *UserData::Instance(); }
static bool IsForNothing() { return GameController::IsCoopGame() || played.isCustom; }
static int Between(int from, int to, float share) {
    return static_cast<int>(static_cast<float>(from) + static_cast<float>(to - from) * share);
}

// ---------------------------------------------------------------- the amounts

static Settlement::Trophies TrophiesOfArena() {
    if (IsForNothing()) return {};
    const ArenaCatalog& catalog = ArenaCatalog::Current();
    if (catalog.randomTrophyGrant) {
        const int deviation = played.opponent.trophyDeviation;
        const auto lead =
            static_cast<float>(std::int64_t{Player().TotalTrophies()} + deviation - played.opponent.trophies);
        const float share = std::clamp(lead / static_cast<float>(std::max(2 * deviation, 1)), 0.0f, 1.0f);
        return {Between(catalog.trophyWinMax, catalog.trophyWinMin, share),
                Between(catalog.trophyLoseMin, catalog.trophyLoseMax, share)};
    }
    if (!catalog.stopTrophiesAboveArenaMax) return {played.arena.trophyWin, played.arena.trophyLose};
    const ArenaInfo& band = catalog.arena.at(played.arena.id);
    const int held = Player().ArenaTrophies().at(played.arena.id);
    const int room = std::max(0, band.trophyMax - band.trophyMin - held + band.trophyLose);
    return {std::min(played.arena.trophyWin, room), std::max(played.arena.trophyLose, -held)};
}

Settlement::Trophies Settlement::TrophiesAtStake() {
    const Trophies usual = TrophiesOfArena();
    if (IsForNothing()) return usual;
    const TutorialHooks::Economy& scripted = TutorialHooks::economy;
    return {scripted.trophyWin.value_or(usual.win), -std::abs(scripted.trophyLose.value_or(usual.lose))};
}

int Settlement::GetTrophiesForWinStreak(int winStreak, bool isActive) {
    constexpr int longestThatCounts = 6;
    return isActive ? 2 * (std::clamp(winStreak, 1, longestThatCounts) - 1) : 0;
}

/// Returns the coins for a win before any boost. The player's own bet, which they get back as well, isn't included.
static int CoinsOfWin() {
    if (IsForNothing()) return 0;
    const ArenaInfo& arena = played.arena;
    const bool hasRange = arena.coinGrantWinMin != 0 && arena.coinGrantWinMax != 0;
    return 2 * arena.betAmount +
           (hasRange ? Between(arena.coinGrantWinMin, arena.coinGrantWinMax, NbRandom::NextFloat()) : 0);
}

/// Returns the coins for a match. An amount that a lesson has set doesn't depend on the result.
static int CoinsOf(const MatchOutcome& outcome) {
    if (Player().DailyWinCount() > PlayCounters::maxDailyWinCount) return 0;
    if (TutorialHooks::economy.coins) return *TutorialHooks::economy.coins;
    if (outcome.result != MatchResult::Win) return 0;
    return played.arena.betAmount + (outcome.isBoosted ? Settlement::COIN_BOOST : 1) * CoinsOfWin();
}

static bool BringsChest() {
    const ArenaCatalog& catalog = ArenaCatalog::Current();
    const bool onlyTrophyRoad = catalog.showTrophyPass && !catalog.showChests && !catalog.showLuckyDrop;
    return !onlyTrophyRoad && !IsForNothing() && !played.arena.tutorialReplay;
}

// ---------------------------------------------------------------- the results

void Settlement::CountWin(const MatchStake& stake) {
    UserData& player = Player();
    last.isBoosted = GameController::IsBoostedGame();
    player.SetWinCount(player.WinCount() + 1);
    if (!played.isCustom) {
        player.SetDailyWinCount(player.DailyWinCount() + 1);
        player.SetWinStreak(stake.pregameWinStreak + (GameController::IsTutorialGame() ? 0 : 1));
    }

    last.trophyWin = TrophiesAtStake().win;
    last.streakBonus =
        GetTrophiesForWinStreak(player.WinStreak(), NbGameManager::settings.additionalTrophiesForWinStreak &&
                                                        !IsForNothing() && !played.arena.tutorialReplay);
    last.trophyChange = (last.trophyWin + last.streakBonus) * (last.isBoosted ? TROPHY_BOOST : 1);
    player.IncrementTrophyCount(-stake.gameStartTrophyDeduct);
    player.IncrementTrophyCount(last.trophyChange);

    if (BringsChest()) last.chest = ChestCycle::DetermineAndGrantReward(played.arena.id);
    last.gemGrant = last.isBoosted ? GEM_BOOST : 0;
}

void Settlement::CountLoss(const MatchStake& stake) {
    Player().SetLossCount(Player().LossCount() + 1);
    last.trophyChange = stake.gameStartTrophyDeduct; // taken at the start, like the win streak
}

void Settlement::GiveBack(const MatchStake& stake) {
    if (stake.coopEntry) CoopEntries::IncreaseCoopCount(1);
    Player().IncrementTrophyCount(-stake.gameStartTrophyDeduct);
    Player().SetWinStreak(stake.pregameWinStreak);
    Rewards::GrantSilently({RewardLine::Coins(stake.coins)});
}

void Settlement::ReturnStake() {
    const std::optional<MatchStake> stake = MatchEntry::TakeStake();
    if (!stake) return;
    UnsettledDuel::End(MatchResult::Draw);
    GiveBack(*stake);
}

static int GrantPassPoint(MatchResult result) {
    if (result != MatchResult::Win || IsForNothing() || played.arena.tutorialReplay) return 0;
    Player().SetBattlePassPoints(Player().GetBattlePassPoints() + 1, true);
    return 1;
}

static void CountIntoRecords(MatchResult result, int waveIndex) {
    std::vector<int> cards;
    for (const MatchCard& card : played.player.deck) cards.push_back(card.id);
    if (GameController::IsCoopGame()) Player().CoopGameEnded(cards, waveIndex + 1);
    else Player().GameEnded(cards, result == MatchResult::Win);
    NbPrefs::SetInt("NewCardFeature", -1);
    NbPrefs::SetInt("NewCardFeatureChance", 0);
}

static void FinishTutorials(MatchResult result) {
    if (played.type == MatchType::CoopTutorial) PlayerPrefsHandler::CoopTutorialComplete.Set(1);
    if (played.type != MatchType::Tutorial2 || result != MatchResult::Win) return;
    NbPrefs::SetInt("tutChestcomplete", 1);
    PlayerPrefsHandler::TutorialOneComplete.Set(1);
    PlayerPrefsHandler::TutorialTwoComplete.Set(1);
}

/// Returns whether the match ended early because the partner gave up or is away, so nobody defended the other board.
static bool PartnerLeftAtOnce(int waveIndex) {
    const auto& control = TDCore::GameControl::Instance();
    return played.type == MatchType::MultiplayerCoop && control && waveIndex <= 1 &&
           (control->opponentSurrendered || GameController::IsPartnerAway());
}

void Settlement::GameOverEconomyGrant(MatchResult result, int waveIndex) {
    last = {.result = result};
    const std::optional<MatchStake> stake = MatchEntry::TakeStake();
    if (!stake) return;
    UnsettledDuel::End(result);
    Settle(*stake, result, waveIndex);
}

void Settlement::Settle(const MatchStake& stake, MatchResult result, int waveIndex) {
    last = {.result = result, .previousTrophies = stake.previousTrophies, .betCoins = stake.coins};
    last.previousBestWave = Player().GetBestWave(RecordCategory::AllTime);
    last.battlePassPointGrant = GrantPassPoint(result);
    if (GameController::IsSpecialEventGame()) {
        Player().OnSpecialEventGameOver(played.eventId, result == MatchResult::Win);
    } else {
        if (result == MatchResult::Win) CountWin(stake);
        else if (result == MatchResult::Lose) CountLoss(stake);
        else GiveBack(stake);
        last.currencyGrant = CoinsOf(last);
        Rewards::GrantSilently({RewardLine::Gems(last.gemGrant), RewardLine::Coins(last.currencyGrant)});
        if (result == MatchResult::Lose && stake.coopEntry && PartnerLeftAtOnce(waveIndex))
            CoopEntries::IncreaseCoopCount(1);
        CountIntoRecords(result, waveIndex);
        FinishTutorials(result);
        if (played.type == MatchType::New && played.isBoosted)
            Boosts::SetGameModeBoosted(Boosts::BoostMode::PVP, false);
        MatchHistoryFile::AddWithNextSave(MatchData::OfEndedMatch(last, waveIndex));
    }
    last.winStreak = Player().WinStreak();
    const int trophies = result == MatchResult::Win ? last.trophyChange - stake.gameStartTrophyDeduct : 0;
    if (last.currencyGrant != 0 || last.gemGrant != 0 || trophies != 0 || last.battlePassPointGrant != 0)
        Report::MatchRewarded(last.currencyGrant, last.gemGrant, trophies, last.battlePassPointGrant,
                              last.isBoosted ? "boosted" : "");
    onSettled(last);
}

void Settlement::PostgameBoostGameOverEconomy() {
    if (last.result != MatchResult::Win || last.isBoosted || !GameController::CountsForPlayer()) return;
    const int coins = last.currencyGrant * (COIN_BOOST - 1), trophies = last.trophyWin * (TROPHY_BOOST - 1);
    last.isBoosted = true;
    last.currencyGrant += coins;
    last.gemGrant = GEM_BOOST;
    last.trophyChange += trophies;
    Rewards::GrantSilently({RewardLine::Coins(coins), RewardLine::Gems(GEM_BOOST)});
    Player().IncrementTrophyCount(trophies, played.arena.id);
    Report::MatchRewarded(coins, GEM_BOOST, trophies, 0, "postgame_boosted");
}
