/*
 * Gives players their quests, counts their actions, pays the rewards and stores the result.
 * `CheckQuests` drives the list: it removes ended quests, adds successors and the quests of a new
 * day, week or season, then saves. `Count` receives actions from `QuestActions`, and `RedeemQuest`
 * pays a reward and runs the check again. The methods share `questTracker`, which is the saved
 * state, and `questPool`, which holds the quests on offer in the current arena. `Tracker` reads
 * the file on first use, and nothing is saved until `initialized` is set.
 */
#include "game/quests/QuestManager.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/Lists.h"
#include "game/core/utilities/Saturating.h"
#include "game/economy/Rewards.h"
#include "game/pass/SeasonCheck.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/files/Salvage.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/saves/SaveFile.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/quests/QuestCatalog.h"
#include "game/quests/QuestReports.h"
#include "game/stats/GameStatTracker.h"
#include "game/stats/QuestActions.h"

static const engine::Registered<QuestManager> registeredQuestManager;

namespace {

// In the order of the weeks, since `GetTimeUntilWeeklyQuest` uses the number of a week as an
// index.
constexpr QuestCategory seasonWeeks[] = {QuestCategory::WeekOne, QuestCategory::WeekTwo, QuestCategory::WeekThree,
                                         QuestCategory::WeekFour};

// `counted` must be the first half of a pair in `bonusOf`, because the search result is used
// directly. The callers pass one of `seasonWeeks`.
QuestCategory BonusOf(QuestCategory counted) {
    return std::ranges::find(QuestPool::bonusOf, counted, &std::pair<QuestCategory, QuestCategory>::first)->second;
}

// Includes quests whose reward was collected, as long as they are still in the list.
std::vector<int> CompleteQuestCategories() {
    std::vector<int> categories;
    for (const ActiveQuest& quest : QuestManager::Instance()->Tracker().activeQuests)
        if (quest.complete) categories.push_back(static_cast<int>(quest.questCategory));
    return categories;
}

// The initializer does its work at program start, and the value only gives it a place to run. The
// lambdas ask for the manager when an event arrives, so it needn't exist yet.
const bool questsHearTheRecord = [] {
    UserData::OnFreemiumDiff.Subscribe(&GameStatTracker::GoldEarned);
    UserData::OnBattlePassPointsGained.Subscribe(&GameStatTracker::GainHearts);
    UserData::OnPurchaseRecorded.Subscribe(&GameStatTracker::IAPPurchased);
    UserData::OnQuestSeasonStart.Subscribe(
        [](SaveFile& suspendedSeason) { QuestManager::Instance()->NewSeason(suspendedSeason); });
    UserData::OnQuestsTooEarly.Subscribe([] { QuestManager::Instance()->LockComingWeeks(); });
    SeasonCheck::completeQuestCategories = &CompleteQuestCategories;
    return true;
}();

} // namespace

void QuestManager::OnCreate() {
    Singleton::OnCreate();
    QuestActions::onDone.Subscribe(this, &QuestManager::Count);
    // Runs whatever the result of the match, while the next subscription only handles losses.
    QuestActions::onMatchOver.Subscribe(this, [this] { Reset(&Quest::resetOnGameEnd); });
    QuestActions::onMatchLost.Subscribe(this, &QuestManager::ResetGameLossQuests);
    // This is the save that `Count` relies on when it puts off saving during a match.
    QuestActions::onMatchCounted.Subscribe(this, &QuestManager::SaveQuests);
}

QuestTracker& QuestManager::Tracker() {
    // The flag is set even if reading fails, so queries don't try the file again each time. Only
    // `CheckQuests` and `ReloadQuests` do.
    if (!triedReading) LoadQuests();
    return questTracker;
}

bool QuestManager::WeeklyEnabled() const {
    return QuestManagerData::Current() == nullptr || !QuestManagerData::Current()->disableWeeklyQuests;
}

/// Rebuilds the pool when the arena or the content has changed.
QuestPool& QuestManager::Pool() {
    // Compares the address of the catalog, not its content, along with the arena.
    const std::pair wanted(&QuestCatalog::Current(), UserData::Instance()->Arena());
    if (questPool && poolIsOf == wanted) return *questPool;
    poolIsOf = wanted;
    questPool.emplace(*wanted.first, wanted.second);
    // A new pool knows nothing of the player, so the types already held in a category are taken
    // out of its draws. This reads `questTracker` directly and so doesn't load the file.
    for (const ActiveQuest& held : questTracker.activeQuests)
        questPool->RemoveFromDraws(held.questCategory, held.questType);
    return *questPool;
}

// ---------------------------------------------------------------- adding and removing quests

void QuestManager::CheckQuests() {
    const QuestManagerData* settings = QuestManagerData::Current();
    if (settings == nullptr) return;
    // Tries again if an earlier attempt couldn't read the file. If this one fails too, the check
    // stops before it could give quests to a player whose real list is unknown.
    if (!questTracker.initialized) LoadQuests();
    if (!questTracker.initialized) return;

    // Comes first, so that ended quests no longer count against the caps or as active when new
    // ones are chosen.
    RemoveEndedQuests();
    // The list is emptied before the loop, so the same successor isn't added again by the next
    // check.
    for (const int successor : std::exchange(questTracker.questsToAdd, {})) AddQuestByID(successor);
    NewQuest(*settings);
    if (settings->useSeasonQuests && (!questTracker.assignedSeasonQuests || questTracker.activeQuests.empty()))
        AddSeasonQuests();
    // Runs after the season's quests were given, so that it finds them as active and doesn't add
    // them twice.
    AddUpdatedSeasonQuests(settings->midseasonInsertIndex);
    SaveQuests();
    QuestsUpdated();
    // The flag is cleared before the call, so a change made during the refresh is kept for the
    // next one.
    if (std::exchange(callRefreshDisplay, false)) RefreshDisplay();
}

// True as soon as one of the two countdowns has ended. Without a pool no check has got as far as
// choosing quests yet.
bool QuestManager::IsCheckDue() {
    return questTracker.initialized && questPool &&
           !(questTracker.nextDailyQuest.IsRunning() && questTracker.nextWeeklyQuest.IsRunning());
}

void QuestManager::RemoveEndedQuests() {
    // Goes backwards because removing a quest moves up those behind it, which have been visited by
    // then. With three quests the indexes are 2, 1 and 0, and an empty list ends at once.
    for (std::size_t index = questTracker.activeQuests.size(); index-- > 0;) {
        ActiveQuest& quest = questTracker.activeQuests[index];
        if (quest.questExpire == QuestExpire::Never) continue;
        // A completed ad quest isn't replaced, so that the player can collect its reward.
        if (quest.questType == QuestType::WatchAd && !NbGameManager::showAds && !quest.complete) Swap(quest);
        // A quest that was just swapped is judged here as its replacement. Since the swap keeps
        // the countdowns, the new quest can still leave in the same pass.
        const bool timeIsUp = !quest.questTime.IsRunning() && quest.questExpire == QuestExpire::Duration;
        if (!timeIsUp && !quest.ForceRemove()) continue;
        // A collected quest leaves without this event, because it didn't expire.
        if (!quest.redeemed) Report::QuestEvent("expire", quest);
        questTracker.RemoveActiveQuest(index);
        callRefreshDisplay = true;
    }
}

// Starts at a random number below 1000 and takes the next free one, so the id can reach 1000 or
// more if 999 is taken. Ids are unique only among the active quests.
int QuestManager::GenerateQuestID() {
    int id = NbRandom::Next(1000);
    while (questTracker.Find(id) != nullptr) ++id;
    return id;
}

// Ignores nullptr, so results of `Draw`, `Find` and `Single` can be passed on unchecked. Inserting
// can move the other quests in memory, so don't keep references to them across a call.
void QuestManager::Add(const Quest* entry, int index) {
    if (entry == nullptr) return;
    std::vector<ActiveQuest>& held = questTracker.activeQuests;
    const ActiveQuest quest = ActiveQuest::Begin(*entry, GenerateQuestID());
    // An index below 0 or past the end appends the quest.
    held.insert(index < 0 || index > std::ssize(held) ? held.end() : held.begin() + index, quest);
    // Lets the new quest receive actions at once, before the next save rebuilds the whole
    // selection.
    QuestActions::wanted.set(static_cast<std::size_t>(quest.questType));
    callRefreshDisplay = true;
}

/// How the quests of a day or week are chosen.
struct QuestManager::Period {
    QuestCategory category;
    int grant = 0, cap = 0; ///< Draws up to `grant` single quests, while the player has fewer than `cap`.
    // Sets 1 to `firstSets` are given in order before anything is drawn.
    int firstSets = 0;
    bool drawsSets = false;
    // The number of the next set, which `GivePeriod` advances and the caller stores. If null, the
    // period has no sets and only draws single quests.
    int* currentSet = nullptr;
};

// With `firstSets` = 3, a stored 0 becomes 1, so the player gets set 1 and 2 is stored. After set
// 3 the number stays at 4, and from then on a random set above 3 is given if `drawsSets` is true
// and there is one, or else single quests.
void QuestManager::GivePeriod(const Period& period) {
    std::optional<int> set;
    if (period.currentSet != nullptr) {
        *period.currentSet = std::max(*period.currentSet, 1);
        const std::vector<int> laterSets = Pool().SetsAbove(period.category, period.firstSets);
        if (*period.currentSet <= period.firstSets) set = (*period.currentSet)++;
        else if (period.drawsSets && !laterSets.empty()) set = Lists::RandomElement(laterSets);
    }
    // A chosen set is given whole, without regard to `grant` and `cap`.
    if (set) {
        for (const Quest& entry : Pool().Set(period.category, *set)) Add(&entry);
        return;
    }
    // With a grant of 3, a cap of 4 and 2 quests held, two are added. `left` also ends the loop
    // when the pool has nothing more to draw and the count stops growing.
    for (int left = period.grant; left > 0 && questTracker.CountOf(period.category) < period.cap; --left)
        Add(Pool().Draw(period.category, true));
}

void QuestManager::NewQuest(const QuestManagerData& settings) {
    using enum QuestCategory;
    // Both are read before either countdown restarts. A day and a week can begin in the same call.
    const bool isNewDay = !questTracker.nextDailyQuest.IsRunning(),
               isNewWeek = !questTracker.nextWeeklyQuest.IsRunning();
    if (!isNewDay && !isNewWeek) return;
    questPool.reset(); // quests that were drawn before can come again
    // Leaves the countdowns alone, so the next check tries again.
    if (Pool().byCategory.empty()) return;
    UserData& player = *UserData::Instance();

    if (isNewDay) {
        const Quest* first = NbGameManager::showAds ? Pool().Single(Ad) : nullptr;
        // The assignment in the condition is intended: `first` becomes the drawn daily quest.
        // `isReplaced` then raises the cap by one, say from 3 to 4, so the substitute doesn't take
        // the place of a regular daily quest. If nothing was drawn, the cap stays.
        const bool isReplaced = first == nullptr && settings.replaceAdQuest && (first = Pool().Draw(Daily, true));
        Add(first);
        int set = player.CurrentDailyQuestSet();
        GivePeriod({Daily, settings.dailyQuestGrant, settings.dailyQuestCap + isReplaced, settings.ftueDailyQuestSets,
                    settings.useDailyQuestSets, &set});
        player.SetCurrentDailyQuestSet(set);
        Add(Pool().Single(Bonus));
        questTracker.nextDailyQuest = QuestTime::Of(settings.dailyQuestDuration);
    }
    if (isNewWeek) {
        int set = player.CurrentWeeklyQuestSet();
        GivePeriod({Weekly, settings.weeklyQuestGrant, settings.weeklyQuestCap, settings.ftueWeeklyQuestSets,
                    settings.useWeeklyQuestSets, &set});
        player.SetCurrentWeeklyQuestSet(set);
        // Special quests have no sets, so the remaining fields keep their defaults.
        GivePeriod({Special, settings.specialQuestGrant, settings.specialQuestCap});
        Add(Pool().Single(WeeklyBonus));
        questTracker.nextWeeklyQuest = QuestTime::Of(settings.weeklyQuestDuration);
    }
    onNewQuests();
}

// Swaps the quests of the season: takes the present ones out of the list and puts `returning` in,
// or gives a fresh season if that is empty. The result is what the caller should set aside. If
// nothing can be done yet, that is `returning` itself, so those quests aren't lost.
std::vector<ActiveQuest> QuestManager::AddSeasonQuests(std::vector<ActiveQuest> returning) {
    // Without the season's dates, no week would be locked, and quests completed too early look like damaged data.
    if (Pool().byCategory.empty() || SeasonCheck::seasonEndTimeTicks() == 0) return returning;
    // Must come before anything is added, or the new quests would be taken out as well.
    std::vector<ActiveQuest> replaced = questTracker.TakeQuestsOfSeason();
    if (!replaced.empty()) Report::QuestsOfSeasonExpired(static_cast<int>(replaced.size()));
    questTracker.assignedSeasonQuests = callRefreshDisplay = true;
    for (ActiveQuest& quest : returning) {
        quest.questID = GenerateQuestID(); // another quest may have its number by now
        questTracker.activeQuests.push_back(std::move(quest));
    }
    // Moving the quests out of the vector didn't change its size, so this still tells whether a
    // season came back.
    if (!returning.empty()) return replaced;
    for (const QuestCategory week : seasonWeeks)
        for (const Quest& entry : Pool().Of(week))
            if (entry.CanAdd()) Add(&entry);
    // A separate loop, so that the bonuses follow the quests of all four weeks in the list.
    for (const QuestCategory week : seasonWeeks) Add(Pool().Single(BonusOf(week)));
    return replaced;
}

// Adds season and main quests that the player neither has nor has completed, so it can run at
// every check.
void QuestManager::AddUpdatedSeasonQuests(int insertIndex) {
    const auto addNewOnes = [this](QuestCategory category, int index) {
        for (const Quest& entry : Pool().Of(category))
            if (entry.CanAddMidseason() && !questTracker.HasQuestActive(entry.trackingID) &&
                !questTracker.HasQuestCompleted(entry.trackingID))
                Add(&entry, index);
    };
    // Each quest is inserted at the same place, so later ones end up in front: at index 0, A and
    // then B give B, A. Main quests are appended and keep their order.
    for (const QuestCategory week : seasonWeeks) addNewOnes(week, insertIndex);
    addNewOnes(QuestCategory::Main, -1);
}

// Runs when quests were completed before their week. Completed quests are left as they are, and
// only the open ones of the season are locked again.
void QuestManager::LockComingWeeks() {
    for (ActiveQuest& quest : Tracker().activeQuests)
        if (quest.IsSeasonBased() && !quest.complete) quest.LockUntilItsWeek();
    SaveQuests();
    QuestsUpdated();
}

// Exchanges the season's quests with those stored in `suspendedSeason`, so a player who comes back
// to a season finds its quests as they were.
void QuestManager::NewSeason(SaveFile& suspendedSeason) {
    constexpr const char* key = "quests";
    const QuestManagerData* settings = QuestManagerData::Current();
    if (settings == nullptr || !Tracker().initialized) return;
    // Must be read before `Set` below, which creates the key.
    const bool returns = suspendedSeason.IsSet(key);
    if (settings->useSeasonQuests)
        suspendedSeason.Set(key, AddSeasonQuests(suspendedSeason.Get(key, std::vector<ActiveQuest>())));
    // Only a season that is new to the player resets progress. One that returns goes on where it
    // stopped.
    if (!returns) Reset(&Quest::resetOnSeasonEnd);
    SaveQuests();
    QuestsUpdated();
    if (std::exchange(callRefreshDisplay, false)) RefreshDisplay();
}

void QuestManager::AddQuestByID(int trackingID, QuestCategory category) {
    const std::vector<ActiveQuest>& held = Tracker().activeQuests;
    // Finds the first placeholder or quest that counts main quests, so the new one is shown before
    // it. If there is none, the place is the end of the list.
    const auto place = std::ranges::find_if(
        held, [](const ActiveQuest& each) { return each.isPlaceholder || each.questType == QuestType::ClearMain; });
    if (category == QuestCategory::Sample) category = QuestCategory::Main;
    // Other categories are ignored, and an id that the pool doesn't have adds nothing.
    if (category == QuestCategory::Main || std::ranges::count(seasonWeeks, category) > 0)
        Add(Pool().Find(category, trackingID), static_cast<int>(place - held.begin()));
    GameStatTracker::CheckMilestoneQuests();
}

void QuestManager::AddCustomQuest(const CustomQuest& custom) {
    Quest entry{.trackingID = std::max(custom.tracking, 0),
                .questType = custom.type,
                .questCategory = custom.category,
                .questExpire = QuestExpire::Season,
                .questTarget = std::max(custom.target, 0),
                .questDescription = custom.description,
                .resetOnGameEnd = custom.gameEndReset,
                .resetOnPVPGameLoss = custom.gameLossReset};
    // The custom quest has no id for its variants other than the numbers in this list, and pairs
    // without a name are dropped.
    entry.AddSpecifics(custom.specificIDs, custom.specificNames);
    if (custom.premiumRewards > 0)
        entry.questRewards.push_back(QuestReward::Of(QuestReward::Type::Gems, custom.premiumRewards, {}, "<sprite=0>"));
    if (custom.freemiumRewards > 0)
        entry.questRewards.push_back(
            QuestReward::Of(QuestReward::Type::Gold, custom.freemiumRewards, {}, "<sprite=1>"));

    // If the season's quests hadn't been given yet, giving them later would remove this one.
    if (!Tracker().assignedSeasonQuests) CheckQuests();
    // Read after the check above, which can change the length of the list.
    const int held = static_cast<int>(questTracker.activeQuests.size());
    // With 5 quests held, an index of 9 becomes 4, just before the last quest, and -1 becomes 5,
    // the end. The result is within the range that `Add` accepts, so the next line finds the new
    // quest at this same index.
    const int index = custom.insertIndex >= 0 && held > 0 ? std::min(custom.insertIndex, held - 1) : held;
    Add(&entry, index);
    // A progress below 0 means that none was given.
    if (custom.progress >= 0) questTracker.activeQuests[index].SetProgress(custom.progress);
    SaveQuests();
    QuestsUpdated();
}

// Replaces the quest in place, so its position and its reference stay valid. An ad quest gets a
// daily one, and categories other than daily and weekly can't be swapped.
void QuestManager::Swap(ActiveQuest& quest) {
    const QuestCategory from = quest.questCategory == QuestCategory::Ad ? QuestCategory::Daily : quest.questCategory;
    if (from != QuestCategory::Daily && from != QuestCategory::Weekly) return;
    // The player may have watched an ad for this, so a few draws look for a quest that they don't have yet.
    const Quest* drawn = Pool().Draw(from, false);
    // After eight more draws, a quest that the player already has is accepted.
    for (int left = 8; left > 0 && drawn != nullptr && questTracker.HasQuestActive(drawn->trackingID); --left)
        drawn = Pool().Draw(from, false);
    if (drawn == nullptr) return;
    Report::QuestEvent("begin", *drawn);
    quest.Refresh(*drawn);
}

void QuestManager::RefreshQuest(int questID) {
    ActiveQuest* quest = Tracker().Find(questID);
    // A completed quest can't be swapped, since that would discard a reward that is due.
    if (quest == nullptr || quest->complete) return;
    Swap(*quest);
    SaveQuests();
    QuestsUpdated();
}

// ---------------------------------------------------------------- collecting rewards

std::optional<Goods> QuestManager::RedeemQuest(int questID) {
    ActiveQuest* quest = Tracker().Find(questID);
    if (quest == nullptr || !quest->IsRedeemable()) return {};
    // Nothing is marked until the goods were given, so after a failure the quest stays collectable
    // and the player can try again.
    const std::optional<Goods> due = quest->SettleGoods();
    const std::optional<Goods> given = due ? Rewards::GrantSilently(*due) : std::nullopt;
    if (!given) {
        engine::Log::Error("The reward of quest {} can't be given.", quest->trackingID);
        return {};
    }
    quest->redeemed = true;
    const ActiveQuest paid = *quest; // subscribers may change the list
    // `Refresh` takes a plain `Quest`, so only the definition is passed on and not the progress in
    // `paid`.
    if (quest->rerollOnComplete) quest->Refresh(paid);

    UserData& player = *UserData::Instance();
    // `SettleGoods` leaves hearts out of the goods, so they are paid here as battle pass points.
    // The sum is capped instead of overflowing.
    if (paid.Hearts() > 0) player.SetBattlePassPoints(SaturatingSum(player.GetBattlePassPoints(), paid.Hearts()), true);
    // Lets the matching bonus advance, so that a collected daily quest counts as `ClearDaily`.
    if (const auto bonus = paid.CountsTowards()) QuestActions::Plain(*bonus);
    PlayerPrefsHandler::SkipQuestTutorial.Set(1);
    Report::QuestRedeemed(paid, *given, paid.Hearts());
    // This can remove the collected quest, so from here on only `paid` may be used and not
    // `quest`.
    CheckQuests();
    SaveQuests(); // `CheckQuests` doesn't save if the content has no settings
    FileSave::RequestUploadOfAll();
    onRedeemed(paid);
    return given;
}

// Brings bonus quests up to the number of collected quests that the list can prove. With three
// collected and a progress of 2, the bonus is set to 3.
void QuestManager::VerifyClearQuests() {
    std::vector<ActiveQuest>& held = Tracker().activeQuests;
    const auto raise = [](ActiveQuest& bonus, std::ptrdiff_t count) {
        // Only raises, because quests that were counted earlier may have left the list since.
        if (bonus.questProgress < count) bonus.SetProgress(static_cast<int>(count));
    };
    for (ActiveQuest& bonus : held) {
        for (const auto& pair : QuestPool::bonusOf)
            if (bonus.questCategory == pair.second)
                raise(bonus, std::ranges::count_if(held, [&](const ActiveQuest& each) {
                          return each.questCategory == pair.first && each.redeemed;
                      }));
        // Collected main quests are looked for among the completed ones, not in the active list.
        if (bonus.questCategory == QuestCategory::Main && bonus.questType == QuestType::ClearMain)
            raise(bonus, std::ranges::count_if(questTracker.completedQuests, [](const ActiveQuest& each) {
                      return each.CountsTowards() == QuestType::ClearMain;
                  }));
    }
}

// ---------------------------------------------------------------- counting

void QuestManager::Count(const QuestAction& action) {
    bool isStoredAtOnce = false;
    for (ActiveQuest& quest : questTracker.activeQuests) {
        // `Count` can accept an action without any change in progress, and that alone isn't worth
        // a save.
        const int before = quest.questProgress;
        // Outside a match, saves the action together with what it cost or earned. A match saves its actions at its end.
        if (quest.Count(action) && quest.questProgress != before) isStoredAtOnce = !TDCore::GameControl::Available();
    }
    // A rewarded ad is saved even if no quest counted it.
    if (isStoredAtOnce || action.type == QuestType::WatchRewardedAd) SaveQuests();
}

// `when` selects the flag, so one loop serves all the occasions. Completed quests keep their
// progress, and with it their reward.
void QuestManager::Reset(bool Quest::*when) {
    for (ActiveQuest& quest : questTracker.activeQuests)
        if (quest.*when && !quest.complete && !quest.redeemed) quest.questProgress = 0;
}

void QuestManager::ResetGameLossQuests() {
    // The modes are tested separately, so a match that is of two kinds resets the quests of both.
    if (GameController::IsPVPGame()) Reset(&Quest::resetOnPVPGameLoss);
    if (GameController::IsCoopGame()) Reset(&Quest::resetOnCoopGameLoss);
    if (GameController::IsSpecialEventGame()) Reset(&Quest::resetOnEventGameLoss);
}

// Rebuilds the selection of action types from the list. A type outside its range, which a file
// could contain, is skipped, and a negative one becomes a huge number in the cast and is skipped
// too.
void QuestManager::UpdateWantedActions() {
    QuestActions::wanted.reset();
    for (const ActiveQuest& quest : questTracker.activeQuests)
        if (const auto type = static_cast<std::size_t>(quest.questType);
            type < QuestActions::wanted.size() && !quest.redeemed)
            QuestActions::wanted.set(type);
}

// ---------------------------------------------------------------- queries

int QuestManager::GetQuestProgress(QuestType type, QuestCategory category) {
    for (const ActiveQuest& quest : Tracker().activeQuests)
        if (quest.questType == type && quest.questCategory == category) return quest.questProgress;
    return 0;
}

int QuestManager::RedeemableCount() {
    return static_cast<int>(std::ranges::count_if(Tracker().activeQuests, &ActiveQuest::IsRedeemable));
}

bool QuestManager::CompletedTutorialQuest() {
    return std::ranges::any_of(Tracker().activeQuests, [](const ActiveQuest& quest) {
        return quest.questCategory == QuestCategory::Tutorial && quest.IsRedeemable();
    });
}

bool QuestManager::CompletedQuestWithID(int questID) {
    const ActiveQuest* quest = Tracker().Find(questID);
    return quest != nullptr && quest->IsRedeemable();
}

bool QuestManager::CompletedQuestOfType(QuestType type) {
    return std::ranges::any_of(Tracker().activeQuests, [type](const ActiveQuest& quest) {
        return quest.questType == type && quest.IsRedeemable();
    });
}

std::string QuestManager::GetTimeUntilWeeklyQuest(int week) {
    // A number outside 1 to 4 is treated as week 1.
    const QuestCategory category = seasonWeeks[week >= 1 && week <= 4 ? week - 1 : 0];
    // The first quest of the week or its bonus decides. Without one the text is empty.
    for (ActiveQuest& quest : Tracker().activeQuests)
        if (quest.questCategory == category || quest.questCategory == BonusOf(category))
            return QuestTime::DisplayTimeRemaining(quest.lockedTime.UpdateTimeRemaining(), true, {.minutes = false});
    return {};
}

// ---------------------------------------------------------------- the file

void QuestManager::LoadQuests() {
    // Set before anything else, because saving at the end goes through `Tracker`, which would
    // otherwise start loading again.
    triedReading = true;
    questTracker = {};
    std::optional<std::string> json;
    try {
        json = FileLoad::LoadString(FileType::Quests);
    } catch (...) {
        // Leaves `initialized` false, so `SaveQuests` does nothing and can't replace a file that
        // may only be unreadable for now.
        return engine::Log::CurrentException("The quests");
    }
    WrongValues wrong;
    try {
        // Without a file the player starts with an empty tracker, which isn't an error.
        if (json) questTracker = Salvage<QuestTracker>(FileType::Quests, *json, wrong);
    } catch (const std::exception&) { // invalid JSON
        // Nothing could be recovered, so the whole list is named as lost and the tracker stays
        // empty.
        wrong.all = wrong.lost = {"activeQuests"};
    }
    // Must follow the assignment above, which replaces the whole tracker.
    questTracker.initialized = true;
    Reset(&Quest::resetOnGameEnd); // a match that was interrupted hasn't reset these quests
    UpdateWantedActions();
    if (wrong.all.empty()) return;
    // Comes before the save, which overwrites the damaged file.
    wrong.KeepFileAndNotify(FileType::Quests);
    SaveQuests();
}

std::string QuestManager::GetQuestsAsJson() { return engine::ToJson(Tracker()); }

void QuestManager::SaveQuests() {
    if (!questTracker.initialized) return;
    // Quests that were just collected stop receiving their actions here, unless another quest
    // needs the same type.
    UpdateWantedActions();
    FileSave::Save(FileType::Quests, GetQuestsAsJson());
    FileSave::OnUploadRequested(FileType::Quests);
}

// The old pool goes first, since its draws leave out the types of quests that the player may no
// longer have.
void QuestManager::ReloadQuests() {
    questPool.reset();
    LoadQuests();
    callRefreshDisplay = true;
    CheckQuests();
}

void QuestManager::ClearQuestTracker() {
    // Keeps `Tracker` from reading the old file back, while `initialized` in the next line allows
    // the save.
    triedReading = true;
    questTracker = {.initialized = true};
    SaveQuests();
}

void QuestManager::OnAppPause(bool paused) {
    if (!paused || !TDCore::GameControl::Available()) return; // in the menu, everything is already saved
    // Comes before the save so that whatever it adds to the quests is stored with them.
    MergeGameStatTracker::ReportDamage();
    SaveQuests();
}

// Replaced files must be read again through `ReloadQuests`, or the next save would write the old
// quests from memory over them.
static const SavedProgress::Owner questFile{FileType::Quests, &engine::FromJson<QuestTracker>,
                                            [] { QuestManager::Instance()->ReloadQuests(); }};
