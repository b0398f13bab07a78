/*
 * Turns the state of a match into analytics reports and alerts. Small helpers each format one
 * group of values as text joined by underscores, mostly behind a letter that marks the field, and
 * the Report functions put these pieces into the fields of a PlayerStat and send it. Much of this
 * is read from the match's live objects, so the reports at the end need the scene to exist still.
 * MatchStarted also stores the custom match status, which later reports reuse. Reports named
 * StatConsts::search get one more field from a subscriber while they are delivered.
 */
#include "game/battle/match/MatchReports.h"

#include "game/analytics/EventDelivery.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/Boosts.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/creeps/EventCreeps.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/diagnostics/NbNetworkUtils.h"
#include "game/core/settings/Experiments.h"
#include "game/multiplayer/Matchmaking.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/opponents/AiManager.h"
#include "game/opponents/recordings/Cassette.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CounterFields.h"

#include <set>

using namespace TDCore;

// A reference, not a copy, so the helpers see whichever description Play or the setters stored
// last.
static const MatchDescription& match = GameController::match;

constexpr int reportedBossRounds = 3;

std::string Report::MatchTypeName() {
    // Indexed by the number of the EventID, so the order must follow that enum. The first two
    // entries share a name, and at() throws for an id outside the nine entries.
    static constexpr std::array events = {"specialevent", "specialevent", "towerfeature", "mirrormatch", "mergebonus",
                                          "movetowers",   "trapmatch",    "bossblitz",    "multideck"};
    if (GameController::IsSpecialEventGame()) return events.at(static_cast<std::size_t>(match.eventId));
    std::string name(engine::NameOf(match.type));
    // Taking the letter as unsigned char matters, because tolower is undefined for negative char
    // values.
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return name;
}

// Writes one entry per card, so an entry's position tells whose skill it is. Skills below lowestId
// become -1: for skills 0, 12 and -1, a lowestId of 0 gives "_00_12_-1" and a lowestId of 1 gives
// "_-1_12_-1".
static std::string Skills(int lowestId) {
    std::string text;
    for (const MatchCard& card : match.player.deck)
        text += card.skill >= lowestId ? fmt::format("_{:02}", card.skill) : "_-1";
    return text;
}

// Writes each card's id and its first stat at the card's level, without decimals. A card that the
// inventory has no record of is left out, so the text may hold fewer pairs than the deck has
// cards.
static std::string DeckText(const MatchSide& side) {
    std::string text;
    for (const MatchCard& card : side.deck)
        if (const PlayerInfoStatic* record = Inventory::Instance()->GetPlayerInfoStatic(card.id))
            text += fmt::format("_{}_{:.0f}", card.id, record->stats[0].At(card.level));
    return text;
}

/// Creates a report that also describes the player and the device.
static PlayerStat Snapshot(const char* counter, std::string type) {
    PlayerStat stat;
    stat.counter = counter;
    stat.type = std::move(type);
    return stat;
}

static std::string Decks() { return fmt::format("A{}_B{}", DeckText(match.player), DeckText(match.opponent)); }

/// Describes factors that scale damage. The last one is -1 for a replay.
static std::string Strengths() {
    // The critical multipliers are only reported from the match's scene.
    const std::string crits = UnitLevel::Available() ? fmt::format("_V_{:.2f}_W_{:.2f}", match.player.critMultiplier,
                                                                   match.opponent.critMultiplier)
                                                     : "";
    // Before the match is ready, only its description says whether there is a replay.
    const bool isReplay = AiManager::Available() && TDCore::GameControl::IsReady()
                              ? CassettePlayer::UseAndReady()
                              : match.opponent.recording != nullptr;
    // DamageSuppressor is only asked when GoapManager plays the other side; with another driver,
    // or none, the factor is 1. For a factor of 0.8 and critical multipliers of 1.5 and 1.25 the
    // result is "_V_1.50_W_1.25_a_0.80".
    const float handicap = match.opponent.driver == "GoapManager" ? AiManager::DamageSuppressor() : 1;
    return crits + (isReplay ? "_a_-1.0" : fmt::format("_a_{:.2f}", handicap));
}

/// Creates a report with the fields that the reports at the start and at the end of a match share.
static PlayerStat AboutTheMatch(const char* counter) {
    const UserData& player = *UserData::Instance();
    // Outside events the placeholder still fills two places, so the values after it don't shift.
    const std::string eventRun =
        GameController::IsSpecialEventGame()
            ? fmt::format("{}_{}", player.SpecialEventWins(match.eventId), player.SpecialEventLoses(match.eventId))
            : "n_n";
    // The same tower level is written four times, twice under C and twice under D: level 3 gives
    // "_C_3_3_D_3_3". Without UnitLevel, the placeholder has the same shape.
    const std::string levels =
        UnitLevel::Available() ? fmt::format("_C_{0}_{0}_D_{0}_{0}", UnitLevel::towerLevel) : "_C_n_n_D_n_n";
    PlayerStat stat = Snapshot(counter, Report::MatchTypeName());
    // The price field means something different for each type: a negative marker for the first two
    // tutorials, the opponent's damage factor in events, and the arena's id otherwise. The co-op
    // tutorial falls into the last group.
    stat.price = match.type == MatchType::Tutorial      ? -1
                 : match.type == MatchType::Tutorial2   ? -2
                 : GameController::IsSpecialEventGame() ? match.opponent.damageFactor
                                                        : static_cast<float>(match.arena.id);
    stat.gameMode = fmt::format("{}{}_E_{}{}", Decks(), levels, eventRun, Strengths());
    // Carries the number of cards that can be upgraded now, not a level.
    stat.currentLevel = static_cast<int>(
        std::ranges::count_if(Inventory::Instance()->playerInfoStatic, &PlayerInfoStatic::IsUpgradeable));
    return stat;
}

// The id of the recording follows only if the opponent has one, so the presence of "_U_" shows
// that a replay was planned.
static std::string SearchTime() {
    const auto& recording = match.opponent.recording;
    return fmt::format("_F_{}{}", Matchmaking::TotalMatchSearchTime, recording ? "_U_" + recording->metadata.uuid : "");
}

/// Returns the code for why the replay stopped.
static std::string ReplayEnd() {
    // Without a recording the whole field is missing. With one, but without an AiManager, the code
    // is that of an empty ShutdownCode, 0.
    if (!match.opponent.recording) return {};
    const ShutdownCode reason = AiManager::Available() ? AiManager::Instance()->shutdownReason : ShutdownCode{};
    return fmt::format("_{}_", static_cast<int>(reason));
}

/// Returns three flags for a report: whether the heuristic bot plays from the start, whether it would take over from a
/// replay, and whether it has played.
static std::string BotTracking(bool isInMatch) {
    const bool isHeuristic = match.opponent.driver == "HeuristicAIManager";
    const bool fromTheStart = isHeuristic && !match.opponent.recording;
    // A wave of 0 or more in waveAtGoapInit counts as a takeover. For a recording that the
    // heuristic bot took over in wave 12, the first flag is 0 and, at the end of the match, the
    // last one is 1.
    const bool tookOver = isHeuristic && AiManager::Available() && AiManager::Instance()->waveAtGoapInit >= 0;
    return fmt::format("_AI_{:d}{:d}{:d}", fromTheStart, AiManager::NewAITakesOverRecording(),
                       isInMatch && (fromTheStart || tookOver));
}

// Each emote brings its own trailing underscore, which is why "avatar" follows without one: emotes
// 4 and 9 with avatar 2 give "emotes_4_9_avatar_2".
static std::string CosmeticsText() {
    std::string text = "emotes_";
    for (const int emote : UserData::Instance()->CurrentEmotes()) text += fmt::format("{}_", emote);
    return fmt::format("{}avatar_{}", text, UserData::Instance()->CurrentAvatar());
}

/// Describes the player's strongest deck with the same types of cards.
static std::string BestRoster() {
    std::string text = "bestroster";
    // Remembers the cards already picked, so that a deck with two cards of one type gets the best
    // and the second best of that type. With unlocked cards rated 40, 35 and 20, the picks are 40
    // and 35.
    std::set<int> chosen;
    for (const MatchCard& played : match.player.deck) {
        const PlayerInfoStatic* own = Inventory::Instance()->GetPlayerInfoStatic(played.id);
        const PlayerInfoStatic* best = nullptr;
        for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic) {
            // If the played card has no record, its type is unknown and every candidate is
            // skipped, which leaves "_-1_-1" in its place.
            if (own == nullptr || card->type != own->type || card->IsLocked() || chosen.contains(card->id)) continue;
            // On a tie the card that comes first in the inventory stays.
            if (best == nullptr || card->CurrentOverall() > best->CurrentOverall()) best = card;
        }
        text += best != nullptr ? fmt::format("_{}_{}", best->id, best->CurrentOverall()) : "_-1_-1";
        if (best != nullptr) chosen.insert(best->id);
    }
    return text;
}

/// Kept from the start of the match, because the player may have left the room when the end is reported.
static int customStatus = 0;

// Skills(1) starts with its own underscore, so it follows the status directly, as in
// "a_1_b_0_c_2_05_-1" for a deck of two cards.
static std::string Conditions() {
    return fmt::format("a_{:d}_b_{:d}_c_{}{}", GameController::IsBoostedGame(), Boosts::isBoostAvailable, customStatus,
                       Skills(1));
}

void Report::MatchStarted() {
    // Must come before Conditions(), which prints this value. MatchEnded and TrackReportGameInfo
    // use it too and don't ask for it again.
    customStatus = static_cast<int>(NbPhotonManager::GetCustomMatchStatus());
    PlayerStat stat = AboutTheMatch("game");
    stat.type2 = Conditions();
    // Nobody has played yet, so passing false forces the third bot flag to 0.
    stat.gameMode2 = SearchTime() + BotTracking(false);
    stat.bossInfo = CosmeticsText();
    stat.endState = BestRoster();
    stat.SendEvent("View");
}

// Both reports about a match's stakes start here, with the player's own arena in the price field
// rather than the match's.
static PlayerStat Grant(const char* type) {
    PlayerStat stat = Snapshot(StatConsts::counterGrant, type);
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    return stat;
}

void Report::MatchPaid(int bet, int trophies) {
    PlayerStat stat = Grant("game_start");
    // The places are coins, gems, trophies, a constant 0 and pass points, in the same order as in
    // MatchRewarded. What the player pays is negative: a bet of 100 with 8 trophies at risk gives
    // "-100_0_-8_0_0".
    stat.gameMode = fmt::format("{}_0_{}_0_0", -bet, trophies);
    stat.SendEvent(StatConsts::search);
}

void Report::MatchRewarded(int coins, int gems, int trophies, int passPoints, const std::string& boost) {
    PlayerStat stat = Grant("game_end");
    stat.type2 = boost;
    stat.gameMode = fmt::format("{}_{}_{}_0_{}", coins, gems, trophies, passPoints);
    // Marks rewards from an event with the enum's number, 7. In other matches the field keeps its
    // default.
    if (GameController::IsSpecialEventGame()) stat.currentLevel = static_cast<int>(MatchType::SpecialEvent);
    stat.SendEvent(StatConsts::search);
}

// ---------------------------------------------------------------- statistics of the match

/// Formats a figure for the player's side and the same figure for the other side.
static std::string OfBoth(auto figure) { return fmt::format("{}_{}", figure(true), figure(false)); }

/// Formats a figure for each card of a side's deck.
static std::string OfCards(bool isPlayer, auto figure) {
    std::vector<int> figures;
    // Runs over the full deck size even if the deck is shorter, so each side fills five places.
    // The function passed in must therefore cope with slots beyond the deck.
    for (int slot = 0; slot < MatchSide::deckSize; ++slot) figures.push_back(figure(isPlayer, slot));
    return fmt::format("{}", fmt::join(figures, "_"));
}

// Reads GameControl and TowerManager directly, so it may only be called while the match's objects
// exist.
static std::string Course() {
    const GameControl& control = *GameControl::Instance();
    const auto lostLives = [&](bool isPlayer) {
        std::vector<int> waves = control.statistics.Of(isPlayer).lifeLostWaves;
        // Works on a copy and brings it to exactly three entries: lives lost in waves 4 and 9 give
        // "4_9_-1", and anything after the third loss is dropped.
        waves.resize(3, -1);
        return fmt::format("{}", fmt::join(waves, "_"));
    };
    const auto damage = [&](bool isPlayer) {
        return Rounding::HalfToEvenInt(control.statistics.Of(isPlayer).totalDamage);
    };
    const auto bought = [](bool isPlayer) { return TowerManager::GetSide(isPlayer).spawnCounter; };
    // This field appears only while event creeps are running. Points are limited to 0 to 999, so
    // 1200 is reported as 999.
    const std::string eventPoints =
        EventCreeps::running ? fmt::format("_b_{}", std::clamp(EventCreeps::running->pointsThisGame, 0, 999)) : "";
    return fmt::format("_I_{}_J_{}_K_{}_L_{}_M_{}_N_{}{}", control.waveIdx, static_cast<int>(control.totalGameTime),
                       OfBoth(RscManager::GetTotalRscGained), OfBoth(bought), OfBoth(lostLives), OfBoth(damage),
                       eventPoints);
}

static std::string Closeness() {
    // Counts the active units whose IsPlayer equals the side asked for, so one list serves both
    // sides.
    const auto creeps = [](bool isPlayer) {
        return std::ranges::count(ActiveUnits::GetActiveUnitList(), isPlayer, &Unit::IsPlayer);
    };
    const auto distance = [](bool isPlayer) {
        return fmt::format("{:.1f}", ActiveUnits::GetAverageCreepDistance(isPlayer, 3, false, 0));
    };
    const LeadTracker& leads = SpawnManager::Instance()->leads;
    return fmt::format("_Q_{}_R_{}_S_{}_T_{}", OfBoth(creeps), OfBoth(distance), leads.lifeLeadChanges,
                       leads.distLeadChanges);
}

static int Merges(bool isPlayer, int slot) {
    const TowerManager::Side& side = TowerManager::GetSide(isPlayer);
    // OfCards also asks for slots that a short deck doesn't have. They count as 0 merges, as does
    // a tower without an entry in the map.
    if (slot >= std::ssize(side.deck)) return 0;
    const auto found = side.towerMergeCount.find(side.deck[slot]->prefabID);
    return found != side.towerMergeCount.end() ? found->second : 0;
}

static std::string SeasonOfTheDeck() {
    const UserData& player = *UserData::Instance();
    constexpr RecordCategory season = RecordCategory::ThisSeason;
    std::string text = fmt::format("_X_{:.0f}_Y_{}_a_{:d}_Z", player.GetWinrate(season, 999'999),
                                   player.GetFavouriteTower(season), GameController::IsBoostedGame());
    // The number after each card's id depends on the mode: the average waves reached in co-op, the
    // win rate otherwise. It can't be read without the match type from the same report.
    for (const MatchCard& card : match.player.deck)
        text += fmt::format("_{}_{:.0f}", card.id,
                            GameController::IsCoopGame() ? player.GetTowerAvgWaves(card.id, season)
                                                         : player.GetTowerWinrate(card.id, season));
    return text;
}

// G and H each hold ten figures in a row, the player's five slots first and then the other side's.
// Nothing but the position separates the two sides.
static std::string MergesAndUpgrades() {
    return fmt::format("_G_{}_H_{}", OfBoth([](bool isPlayer) { return OfCards(isPlayer, Merges); }),
                       OfBoth([](bool isPlayer) { return OfCards(isPlayer, TowerUpgrades::LevelOfSlot); }));
}

void Report::MatchEnded(MatchResult result, int previousTrophies) {
    // Indexed by the number of the MatchResult, so both orders must stay the same: Win is 1 and
    // gives "success".
    static constexpr std::array endStates = {"unknown", "success", "fail", "draw"};
    PlayerStat stat = AboutTheMatch("game_completion");
    // AboutTheMatch has already put the type's name here, and the course is appended to it, as in
    // "coop_I_12_J_340" and so on.
    stat.type += Course();
    // Skills(0) keeps a skill with id 0 visible, whereas Conditions() reports it as -1.
    stat.type2 = fmt::format("_P_{}{}{}{}", customStatus, Closeness(), SeasonOfTheDeck(), Skills(0));
    // "_AI_" occurs twice in this field: first with the experiment's value, and at the very end
    // with the three flags of BotTracking.
    stat.gameMode2 = fmt::format("{}{}_AI_{}{}{}", SearchTime(), ReplayEnd(), Experiments::Value("enableHeuristicAI"),
                                 MergesAndUpgrades(), BotTracking(true));
    stat.bossInfo = UserData::Instance()->userDataInfo.counters.userRecords.GetBossStatsAsString(reportedBossRounds);
    stat.endState = endStates.at(static_cast<std::size_t>(result));
    stat.moves = previousTrophies;
    stat.SendEvent("Level Complete");
}

// Repeats the match's details beside the complaint, with the reported name in bossInfo and the
// reasons in endState. It doesn't start from AboutTheMatch, so the tower levels and event wins are
// missing. The course and closeness still need the match's objects.
void Report::TrackReportGameInfo(const std::string& subject, const std::string& reasons) {
    PlayerStat stat = Snapshot("report_user", MatchTypeName() + Course());
    stat.type2 = fmt::format("_P_{}{}_X_{:.0f}_{}", customStatus, Closeness(),
                             UserData::Instance()->GetWinrate(RecordCategory::ThisSeason, 999'999), Conditions());
    stat.gameMode = fmt::format("{}{}_AI_{}", Decks(), Strengths(), Experiments::Value("enableHeuristicAI"));
    stat.gameMode2 = SearchTime() + ReplayEnd() + MergesAndUpgrades();
    stat.bossInfo = subject;
    stat.endState = reasons;
    stat.SendEvent("Tutorial Complete");
    NbNetworkUtils::YeetMessageToAlertsChannel(
        fmt::format("{} reports {} after a match ({}): {}", match.player.name, subject, MatchTypeName(), reasons));
}

void Report::CoopStuck(float timeToNextBoss) {
    PlayerStat stat = Snapshot("bug_track", "coop_stuck");
    // Numbered keys alternate with their values, the last two being constant. A multiplayer match
    // with 12.5 left gives "0_True_1_12.5_2_True_3_False".
    stat.gameMode =
        fmt::format("0_{}_1_{}_2_True_3_False", GameController::IsMultiplayerGame() ? "True" : "False", timeToNextBoss);
    stat.SendEvent(StatConsts::tutorialComplete);
}

/// Adds the player's critical multiplier to the reports called `StatConsts::search`.
static void AddCriticalDamage(PlayerStat& stat, const std::string& name) {
    // Overwrites gameMode2 in every report with this name, including those from MatchPaid,
    // MatchRewarded and CoopRefilled, so a value set there would be lost.
    if (name != StatConsts::search) return;
    stat.gameMode2 = UnitLevel::Available() ? fmt::format("{:.2f}", UnitLevel::CritMultiplier(true)) : "0";
}
// Subscribes when the program's static objects are constructed; nothing has to call it.
static const engine::PermanentSubscription criticalDamageIsReported(EventDelivery::onDelivering, &AddCriticalDamage);

// ---------------------------------------------------------------- other reports

void Report::MatchHistoryOpened() {
    PlayerStat stat = Snapshot("menu", "match_history");
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent("Tutorial Complete");
}

void Report::CoopRefilled(int gems) {
    PlayerStat stat = Snapshot(StatConsts::counterGrant, "refill_coop");
    // Uses the same five places as MatchPaid, so 50 gems spent appear as "0_-50_0_0_0".
    stat.gameMode = fmt::format("0_{}_0_0_0", -gems);
    stat.currentLevel = UserData::Instance()->Arena();
    stat.SendEvent(StatConsts::search);
}

void Report::CoopRefillUnaffordable() { Snapshot("pinch", "buy_coop").SendEvent("Registration Complete"); }

// Goes only to the alerts channel, not to analytics. The account's id is included because a name
// alone may not identify the player.
void Report::SettlementFailed(const std::string& failure) {
    NbNetworkUtils::YeetMessageToAlertsChannel(
        fmt::format("{} (UID {}) encountered an error in EndGame() that can cause hearts not to add/chests not to be "
                    "granted (among other issues): {}",
                    match.player.name, AccountPrefs::UserUID.Get(), failure));
}
