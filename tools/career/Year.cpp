/*
 * Simulates a player over many days with the game's own code and prints how trophies, goods and
 * quests develop. Year::Play runs one day after another, each in a worker process that continues
 * from the shared save folder and hands its Diary back as JSON. Within a day, Start loads the game
 * and checks for a new season, then Collect alternates with matches. Changes of goods go through
 * Book, which credits them to a source and notices any that happened outside it. Faults gathered
 * on the way decide the result.
 */
#include "tools/career/Year.h"

#include "engine/core/Json.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/cards/catalog/RecommendedDeckEntries.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/NbRandom.h"
#include "game/events/points/PointEventInfoHandler.h"
#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/EventRun.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/opponents/library/CassetteFinder.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/pass/BattlePass.h"
#include "game/pass/SeasonCheck.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/quests/QuestManager.h"
#include "game/stats/GameStatTracker.h"
#include "tests/support/Career.h"
#include "tools/league/Workers.h"

#include <unistd.h>

using TDCore::GameControl;

namespace {

/// Coins, gems, tickets and copies of cards.
using Holdings = std::vector<std::int64_t>;

// One row of the first table. Some numbers add up over the month, such as matches and daysAtLimit.
// Others are overwritten and hold the latest value, such as tier, cardsOwned, and the levels and
// crit values of the last duel.
struct Month {
    std::string name;
    // Coop and event matches count as matches but not as duels, and wins are counted among duels
    // alone. dayOfLastTier stays 0 until the last tier is reached.
    int matches = 0, duels = 0, wins = 0, trophiesBefore = 0, trophiesAfter = 0, tier = 0, dayOfLastTier = 0;
    int daysAtLimit = 0, cardsOwned = 0, longestWait = 0;
    /// Evenings without an open quest, and matches after which no recommended deck was complete.
    int eveningsWithoutQuest = 0, matchesWithoutDeck = 0;
    float level = 0, botLevel = 0, crit = 0, botCrit = 0;

    // Serves both writing and reading, so a field that isn't listed here is lost between one day
    // and the next.
    void Describe(engine::Fields& f) {
        f("name", name)("matches", matches)("duels", duels)("wins", wins)("before", trophiesBefore)("after",
                                                                                                    trophiesAfter);
        f("tier", tier)("dayOfLastTier", dayOfLastTier)("daysAtLimit", daysAtLimit)("cardsOwned", cardsOwned);
        f("longestWait", longestWait)("eveningsWithoutQuest", eveningsWithoutQuest);
        f("matchesWithoutDeck", matchesWithoutDeck)("level", level)("botLevel", botLevel)("crit", crit)("botCrit",
                                                                                                        botCrit);
    }
};

// Sums over all quests with the same tracking id. matchesTaken covers finished quests only, and
// Print divides it by their number.
struct QuestFate {
    int given = 0, finished = 0, matchesTaken = 0;
    void Describe(engine::Fields& f) { f("given", given)("finished", finished)("matchesTaken", matchesTaken); }
};

/// The data that the process of one day passes to the next.
struct Diary {
    std::vector<Month> months;
    // Gains and losses by source. Together they must equal what the player holds, which Book
    // checks before each change.
    std::map<std::string, Holdings> sources;
    std::map<int, QuestFate> quests;
    /// The number of matches that had been played when each current quest was given, by the quest's two ids. -1 once
    /// the quest is finished.
    std::map<std::string, int> givenAtMatch;
    std::vector<std::string> faults;
    // `trophies` is the count at the end of the day before, from which Start works out what a new
    // season should leave.
    int matches = 0, matchesSinceUpgrade = 0, trophies = 0;

    void Describe(engine::Fields& f) {
        f("months", months)("sources", sources)("quests", quests)("givenAtMatch", givenAtMatch)("faults", faults);
        f("matches", matches)("matchesSinceUpgrade", matchesSinceUpgrade)("trophies", trophies);
    }
};

UserData& Player() { return *UserData::Instance(); }

Holdings HeldNow() {
    std::int64_t copies = 0;
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic) copies += card->CardCount();
    // This order is also that of the columns in Print.
    return {Player().FreemiumCurrency(), Player().PremiumCurrency(), Player().EventTickets(), copies};
}

bool HasOpenQuest() {
    return std::ranges::any_of(QuestManager::Instance()->Tracker().activeQuests,
                               [](ActiveQuest& quest) { return !quest.complete && !quest.IsLocked(); });
}

// A deck is complete when none of its cards is locked. One such deck for the current arena is
// enough.
bool HasCompleteDeck() {
    const auto isMissing = [](int card) { return Inventory::Instance()->GetPlayerInfoStatic(card)->IsLocked(); };
    return std::ranges::any_of(RecommendedDeckEntries::Current().ForArena(Player().Arena()),
                               [&](const auto* deck) { return std::ranges::none_of(deck->cardID, isMissing); });
}

// Plays a single day and writes the results into the diary, which it holds by reference.
class Day {
public:
    Day(Diary& diary, engine::DateTime date, const std::filesystem::path& folder, int seed)
        : diary(diary), date(date),
          game({.utcTicks = date.AddHours(8).ticks, .seed = seed, .frameSeconds = 0.2, .dataFolder = folder}) {}

    // Starts at eight in the morning and moves the clock ten hours ahead halfway through. With 5
    // matches and 2 in events, matches 0 and 1 are event matches, and the evening begins before
    // match 2, because 5 / 2 is 2.
    void Play(int matches, int inEvents) {
        Start();
        for (int match = 0; match < matches; ++match) {
            if (match == matches / 2) engine::Clock::AdvanceForTest(10 * 3600); // until the evening
            Collect();
            match < inEvents ? FightInEvent() : Fight();
        }
        // The loop collects before each match, so the rewards of the last one are still waiting
        // here.
        Collect();
        Month& month = diary.months.back();
        month.eveningsWithoutQuest += !HasOpenQuest();
        month.daysAtLimit += Player().HasHitBattlePassDailyLimit();
        month.tier = Player().BattlePassTier();
        // Noted once a month, on the first day that ends with all tiers reached.
        if (month.dayOfLastTier == 0 && month.tier >= UserData::SeasonPass().TierCount())
            month.dayOfLastTier = date.Day();
        // Overwritten every day, so the last day of the month counts. On the first day of the next
        // month, Start replaces trophiesAfter with what the reset has left. In the final month the
        // two stay equal.
        month.trophiesBefore = month.trophiesAfter = diary.trophies = Player().TotalTrophies();
        game.PlayFrames();
        game.Quit();
    }

private:
    /// Makes a change, and adds the goods that the player has gained or lost by it to the sums of `source`.
    void Book(const std::string& source, const std::function<void()>& change) {
        // The sum over all sources is what the player should hold now. If 100 coins are booked but
        // 120 are held, something gave 20 coins outside Book.
        Holdings booked(4);
        for (const auto& [name, sums] : diary.sources)
            std::ranges::transform(booked, sums, booked.begin(), std::plus());
        const Holdings before = HeldNow();
        if (before != booked && !diary.sources.empty())
            diary.faults.push_back(fmt::format("{}, before {}: the player has {}, but was given {}", date.Format("%F"),
                                               source, fmt::join(before, " "), fmt::join(booked, " ")));
        // Books the difference so that one surprise is reported once and not again before each
        // later change. In an empty diary it is simply what a new player starts with, and no
        // fault.
        if (before != booked) Add(diary.sources.empty() ? "at first" : "unexplained", booked, before);
        change();
        Add(source, before, HeldNow());
    }
    void Add(const std::string& source, const Holdings& before, const Holdings& after) {
        // A new source starts with four zeros.
        Holdings& sums = diary.sources.try_emplace(source, 4).first->second;
        for (std::size_t i = 0; i < sums.size(); ++i) sums[i] += after[i] - before[i];
    }

    void Start() {
        game.LoadScene("Splash");
        // Waits in two steps. Once the saves are loaded the goods can be counted, so whatever
        // arrives during the rest of the startup is booked as chests.
        game.WaitUntil([] { return NbGameManager::currentStage >= LoadingStage::LoadMainScene; }, 60, "the saves");
        // Yesterday's limit may have held back chests. They now open by themselves, before the check for a new season.
        const Chests::SkipChestOpening unseen;
        Book("chests", [&] {
            game.WaitUntil([] { return NbGameManager::currentStage == LoadingStage::EndOfStartup; }, 60, "the menu");
            game.Wait(2);
        });
        // Counted again after the chests, because the check for a new season must not change the
        // goods.
        const Holdings before = HeldNow();
        SeasonCheck::CheckSeasonEnd();
        // The first simulated day opens a month too, whatever its date.
        if (diary.months.empty() || date.Day() == 1) {
            // A player below the reset level keeps all trophies. On the very first day this
            // expects 0.
            const int kept = std::min(diary.trophies, SeasonRollover::trophyResetLevel);
            if (Player().TotalTrophies() != kept || Player().GetBattlePassPoints() != 0 || HeldNow() != before)
                diary.faults.push_back(
                    date.Format("%F: the new season started with the wrong trophies, points or goods"));
            // Has to come before the push, while the last entry is still the old month.
            if (!diary.months.empty()) diary.months.back().trophiesAfter = Player().TotalTrophies();
            diary.months.push_back({date.Format("%Y-%m")});
        }
    }

    void Collect() {
        QuestManager& quests = *QuestManager::Instance();
        quests.CheckQuests();
        GameStatTracker::CheckMilestoneQuests();
        GameStatTracker::WatchedQuestAd();
        // Quests are noted before and after the rewards are taken. NoteQuests forgets quests that
        // have left the list, so one that is completed and claimed between two calls would never
        // count as finished.
        NoteQuests();
        for (const auto& [source, take] : Career::Sources()) Book(source, take);
        Book("points", [] {
            const Chests::SkipChestOpening unseen;
            if (const auto event = PointEventInfoHandler::Active())
                for (const PointEventRewardInfo& reward : event->Rewards()) event->RequestReward(reward.uniqueID);
        });
        NoteQuests();

        Career::Step step;
        // Comes after all rewards, so that they can be spent at once.
        Book("upgrades", [&] { Career::UpgradeAndChooseDeck(step); });
        // Follows the choice of the deck, because it replaces a card in it.
        TryOtherCards();
        Month& month = diary.months.back();
        month.cardsOwned = static_cast<int>(step.cardsOwned.size());
        // Reset before the maximum is taken, so a wait counts up to the last look without an
        // upgrade. If the upgrade comes after the third match, the longest wait is 2.
        if (!step.upgrades.empty()) diary.matchesSinceUpgrade = 0;
        month.longestWait = std::max(month.longestWait, diary.matchesSinceUpgrade);
        // Collect also runs at the start of the day, when no match has been played since the last
        // look. The exchange makes each match count once.
        if (std::exchange(matchesLookedAfter, diary.matches) != diary.matches)
            month.matchesWithoutDeck += !HasCompleteDeck();
    }

    void NoteQuests() {
        std::map<std::string, int> held;
        for (const ActiveQuest& quest : QuestManager::Instance()->Tracker().activeQuests) {
            const std::string key = fmt::format("{} {}", quest.trackingID, quest.questID);
            // Leaves an existing entry alone, so the match at which the quest was given survives
            // later calls.
            const auto [known, isNew] = diary.givenAtMatch.try_emplace(key, diary.matches);
            QuestFate& fate = diary.quests[quest.trackingID];
            fate.given += isNew;
            // A quest given at match 12 and found complete at match 17 took 5 matches. The -1 that
            // replaces the 12 keeps it from being counted again.
            if (quest.complete && known->second >= 0) {
                ++fate.finished;
                fate.matchesTaken += diary.matches - std::exchange(known->second, -1);
            }
            held.insert(*known);
        }
        // Drops the quests that are no longer active. If the same two ids turn up again later,
        // they count as newly given.
        diary.givenAtMatch = std::move(held);
    }

    /// Returns an open quest of one of these types, but no main quest, because those never expire.
    static ActiveQuest* OpenQuest(std::initializer_list<QuestType> types) {
        // The result points into the tracker's own list, so use it before the quests change.
        for (ActiveQuest& quest : QuestManager::Instance()->Tracker().activeQuests)
            if (std::ranges::count(types, quest.questType) > 0 && quest.questCategory != QuestCategory::Main &&
                !quest.complete && !quest.IsLocked())
                return &quest;
        return nullptr;
    }

    /// Uses the last place of the deck for a card that a quest asks for.
    static void TryOtherCards() {
        Inventory& inventory = *Inventory::Instance();
        // For a quest with excluded cards, the last unlocked card outside its list wins. A quest
        // for one specific card is looked at afterwards and takes precedence.
        const PlayerInfoStatic* wanted = nullptr;
        if (const ActiveQuest* quest = OpenQuest({QuestType::UseUniqueTower, QuestType::UniqueTowerWin});
            quest && !quest->exclusiveIDs.empty())
            for (const PlayerInfoStatic* card : inventory.playerInfoStatic)
                if (!card->IsLocked() && std::ranges::count(quest->exclusiveIDs, card->id) == 0) wanted = card;
        if (const ActiveQuest* quest = OpenQuest({QuestType::UseSpecificTower, QuestType::SpecificTowerWin}))
            wanted = inventory.GetPlayerInfoStatic(quest->questSpecifics.at(quest->specificIndex).entryID);
        if (wanted != nullptr) inventory.PlaceInRoster(*wanted, MatchSide::deckSize - 1);
    }

    /// Sets how many towers of each card the player wants. Uses the numbers of bots, the highest ones for fighters.
    static void SetGoals(std::vector<MatchCard>& deck) {
        const auto bots = TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(MatchType::New);
        // Two passes over the deck share this iterator: fighters take the first goals, the other
        // cards the following ones. A deck of fighter, other, fighter gets goals 1, 3 and 2. There
        // must be at least as many goals as cards.
        auto goal = bots.trophyLoadout.at(0).aiGoal.begin();
        for (const bool fights : {true, false})
            for (MatchCard& card : deck)
                if (Inventory::Instance()->GetPlayerInfoStatic(card.id)->Fights() == fights) card.aiLogic = *goal++;
    }

    // Plays one match from the search to the result. The order matters: the opponent must be found
    // before the match starts, and the driver and the goals are set on the player's side of the
    // match description, which StartGame then uses.
    void PlayMatch(MatchType type, EventID event = EventID::NoEvent) {
        MatchSetup::CreateOpponent(type, event);
        game.WaitUntil([] { return !CassetteFinder::IsSearching(); }, 30, "the opponent");
        MatchSetup::DescribePlayer();
        // The player's side gets a driver as well, so the match runs to its end without any taps.
        GameController::match.player.driver = "GoapManager";
        SetGoals(GameController::match.player.deck);
        MatchEntry::StartGame();
        game.WaitUntil(GameControl::IsGamePlaying, 60, "the match");
        game.WaitUntil(GameControl::IsGameOver, 60 * 60, "the end");
        game.PlayFrames(2);
    }

    // Takes the last listed event that is open to the player. One that costs gems qualifies only
    // if its run has already been started, so the simulation never pays gems to enter.
    static EventRun ChooseEvent() {
        SpecialEventsDataHandler::AlignRuns();
        for (const SpecialEventInfo& event : SpecialEventsDataHandler::Listed() | std::views::reverse)
            if (const EventRun run(event);
                !run.IsLocked() && (run.Exists() || run.EntryPrice().kind != Price::Kind::Gems))
                return run;
        throw std::runtime_error("There is no event to play");
    }

    void FightInEvent() {
        const EventRun run = ChooseEvent();
        const char* source = run.Type() == EventID::Mirror  ? "mirror"
                             : run.Type() == EventID::Draft ? "draft"
                                                            : "weekly";
        // Entry, match and reward are booked together, so the table shows the net result of an
        // event with its price already taken off.
        Book(source, [&] {
            run.Enter();
            // An empty roster means that the player still has to draft. The first card of each
            // offered pair is taken, which needs no decision.
            if (run.Roster().empty()) {
                std::vector<RosterCard> deck;
                for (const auto& pair : DraftPickGenerator::GenerateDraftQueue(NbRandom::GetCurrentRandomInstance()))
                    deck.push_back(DraftPickGenerator::AsDrafted(*pair.front()));
                Player().SetSpecialEventPlayerRoster(run.Type(), deck);
            }
            if (!run.SetUpMatch()) throw std::runtime_error("Can't continue the event");
            PlayMatch(MatchType::SpecialEvent, run.Type());
            const Chests::SkipChestOpening unseen;
            run.ClaimWaitingReward();
            run.Close();
        });
        // Event matches stay out of the duels and thus out of the share of wins.
        ++diary.matches, ++diary.matchesSinceUpgrade, ++diary.months.back().matches;
    }

    void Fight() {
        CoopEntries::RefreshIfDue();
        // Coop is played just for a quest that asks for it, while entries are left, and never
        // twice in a row, so that duels go on in between. The entries are refreshed first, because
        // their count decides here.
        const bool isCoop =
            OpenQuest({QuestType::PlayCoopGame, QuestType::ClearCoopWave}) && CoopEntries::Count() > 0 && !wasCoop;
        wasCoop = isCoop;
        Book("matches", [&] {
            MatchSetup::SetArena(Player().Arena());
            PlayMatch(isCoop ? MatchType::Coop : MatchType::New);
            // Part of the booked change, so goods that come with a new arena would count as match
            // rewards.
            Player().CheckCurrentArena();
        });
        ++diary.matches, ++diary.matchesSinceUpgrade;
        Month& month = diary.months.back();
        ++month.matches;
        // The numbers below compare two opponents, so a coop match must not touch them.
        if (isCoop) return;
        const MatchDescription& match = GameController::match;
        ++month.duels;
        // The result and the match description still belong to the match that has just ended, so
        // they are read before the next one is set up.
        month.wins += GameControl::Instance()->result == MatchResult::Win;
        month.level = Career::MeanLevel(match.player), month.botLevel = Career::MeanLevel(match.opponent);
        month.crit = match.player.critMultiplier, month.botCrit = match.opponent.critMultiplier;
    }

    Diary& diary;
    const engine::DateTime date;
    GameDriver game;
    bool wasCoop = false;
    // Its initial value comes from `diary`, which must therefore be declared further up.
    int matchesLookedAfter = diary.matches;
};

void Print(const Diary& diary) {
    fmt::print("month    matches  won  trophies (then)  tier  30 on  at limit  cards  level (bot)  crit (bot)  longest "
               "wait  no quest  no deck\n");
    // The share of wins is a whole percentage, rounded down: 7 wins in 12 duels print 58. A month
    // without duels divides by 1 and prints 0.
    for (const Month& month : diary.months)
        fmt::print("{}{:>9}{:>4} %{:>9}{:>7}{:>6}{:>7}{:>10}{:>7}{:>7.1f}{:>6.1f}{:>6.1f}{:>6.1f}{:>14}{:>10}{:>9}\n",
                   month.name, month.matches, 100 * month.wins / std::max(month.duels, 1), month.trophiesBefore,
                   month.trophiesAfter, month.tier, month.dayOfLastTier, month.daysAtLimit, month.cardsOwned,
                   month.level, month.botLevel, month.crit, month.botCrit, month.longestWait,
                   month.eveningsWithoutQuest, month.matchesWithoutDeck);
    fmt::print("\n{:<12}{:>10}{:>10}{:>10}{:>10}\n", "source", "coins", "gems", "tickets", "copies");
    // The width applies to each joined number, so the four sums line up under their headings.
    for (const auto& [source, sums] : diary.sources) fmt::print("{:<12}{:>10}\n", source, fmt::join(sums, ""));
    fmt::print("\nquest  given  finished  matches\n");
    // The last column is the average number of matches per finished quest, rounded down: 17
    // matches for 3 quests print 5.
    for (const auto& [id, fate] : diary.quests)
        fmt::print("{:>5}{:>7}{:>10}{:>9}\n", id, fate.given, fate.finished,
                   fate.matchesTaken / std::max(fate.finished, 1));
}

} // namespace

// Returns true if no fault was found. The tables and the faults are printed in either case.
bool Year::Play(const Settings& settings) {
    // The process id keeps simulations that run at the same time out of each other's saves.
    const auto folder = std::filesystem::temp_directory_path() / fmt::format("korvane-career-{}", getpid());
    Diary diary;
    for (int day = 0; day < settings.days; ++day) {
        const engine::DateTime date = settings.from.AddDays(day);
        // The worker changes its own copy of the diary, so the text it returns is the only way
        // back. The seed differs from day to day, but the same settings give the same seeds again.
        const std::string written =
            Workers::Run(1, 1, [&](int) {
                Day(diary, date, folder, settings.seed + day).Play(settings.matchesPerDay, settings.eventMatchesPerDay);
                return engine::ToJson(diary);
            }).front();
        // Without a diary for this day the next one has nothing to build on, so the simulation
        // stops. What was gathered up to the day before is still printed.
        if (written.empty()) {
            diary.faults.push_back(date.Format("%F couldn't be played"));
            break;
        }
        diary = engine::FromJson<Diary>(written);
    }
    // Reached after a failed day as well, because the loop is left with break and not with return.
    std::filesystem::remove_all(folder);

    Print(diary);
    // Shorter simulations may end before a quest can be finished. Quests that were never given
    // have no entry and aren't reported here.
    if (settings.days >= 365)
        for (const auto& [id, fate] : diary.quests)
            if (fate.finished == 0) diary.faults.push_back(fmt::format("quest {} was never finished", id));
    // The months are summed first, so that each of these two problems gives one fault and not one
    // per month.
    int evenings = 0, matches = 0;
    for (const Month& month : diary.months) evenings += month.eveningsWithoutQuest, matches += month.matchesWithoutDeck;
    if (evenings > 0) diary.faults.push_back(fmt::format("{} evenings had no open quest", evenings));
    if (matches > 0) diary.faults.push_back(fmt::format("after {} matches no recommended deck was complete", matches));
    for (const std::string& fault : diary.faults) fmt::print("FAULT: {}\n", fault);
    return diary.faults.empty();
}
