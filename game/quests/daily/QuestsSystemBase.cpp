/*
 * Chooses the daily and bonus quests of each day and keeps the player's progress on them in a save
 * file. The file holds no quests, only a stamp of the data version and UTC date, and lists whose
 * entries belong to the quests by place. `GetQuests` compares the stamp with today's and resets
 * everything if it differs; most other methods go through it first. Progress leads to a finished
 * flag, and accepting the reward to an accepted flag, so that both happen once per quest and day.
 */
#include "game/quests/daily/QuestsSystemBase.h"

#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/time/Calendar.h"
#include "game/core/utilities/Lists.h"
#include "game/persistence/saves/SaveFileManager.h"

namespace {

SaveFile& QuestProgress() { return SaveFileManager::GetSaveFile("QuestProgress"); }

/// Two stored lists, for daily and for bonus quests, with an entry for each of the day's quests.
template <class T> struct StoredList {
    // Indexed by the kind of quest. The daily key comes first, as the daily quests do in
    // `currentQuests`.
    const char* keys[2];
    std::vector<T> Get(int kind) const { return QuestProgress().Get(keys[kind], std::vector<T>()); }
    void Set(int kind, const std::vector<T>& list) const { QuestProgress().Set(keys[kind], list); }
    // A place beyond the end of the stored list reads as false or 0.
    T At(int kind, std::size_t place) const { return place < Get(kind).size() ? T(Get(kind)[place]) : T(); }
    void Put(int kind, std::size_t place, T value) const {
        std::vector<T> list = Get(kind);
        // The list grows if needed but never shrinks: writing place 2 of an empty list stores
        // three entries, the first two false or 0.
        list.resize(std::max(list.size(), place + 1));
        list[place] = value;
        Set(kind, list);
    }
};
constexpr StoredList<bool> acceptedFlags{{"_dailyQuestsRewardsAccepted", "_bonusQuestsRewardsAccepted"}};
constexpr StoredList<float> progressValues{{"_currentDailyQuestsProgress", "_currentBonusQuestsProgress"}};
constexpr StoredList<bool> finishedFlags{{"_currentDailyQuestsFinished", "_currentBonusQuestsFinished"}};

std::array<std::pair<const char*, int>, 4> StampOfToday(int version) {
    const engine::DateTime now = NbGameManager::GetUtcNow();
    return {{{"CurrentQuestsVersion", version},
             {"CurrentQuestDay", now.Day()},
             {"CurrentQuestMonth", now.Month()},
             {"CurrentQuestYear", now.Year()}}};
}

} // namespace

void QuestDataBase::Describe(engine::Fields& f) {
    f("QuestID", QuestID)("QuestTitle", QuestTitle)("QuestType", QuestType)("NumRequired", NumRequired)("Icon", Icon);
}
void QuestsDataBaseSO::Describe(engine::Fields& f) {
    f("version", version)("dailyQuests", dailyQuests)("bonusQuests", bonusQuests);
}

void QuestsSystemBase::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("numDailyQuests", numDailyQuests)("numBonusQuests", numBonusQuests)("randomizeQuestsDaily", randomizeQuestsDaily);
}

void QuestsSystemBase::OnStart() {
    if (Initialize()) {
        // Chooses the quests before the events are raised, so that handlers find them in place.
        GetQuests(Daily);
        OnQuestsInitialized();
        onQuestDataReady();
    }
    InitializeQuestsCallbacks();
}

std::optional<QuestsDataBaseSO> QuestsSystemBase::LoadQuestDataSO() const {
    const auto json = AssetManager::LoadTextAsset(BundleType::Data, QUEST_DATA_NAME);
    return json ? std::optional(engine::FromJson<QuestsDataBaseSO>(*json)) : std::nullopt;
}

bool QuestsSystemBase::Initialize() {
    // A failed load leaves `questData` empty, so the next call tries again. After a success,
    // nothing is loaded any more.
    if (!questData && !(questData = LoadQuestDataSO()))
        engine::Log::Error("Questdata failed to load! QuestData.asset is not present in the asset bundle.");
    return IsQuestDataReady();
}

void QuestsSystemBase::OnQuestDataReady(std::function<void()> handler) {
    // A handler that comes after the quests were chosen is called at once. It is subscribed in
    // either case, so it also runs whenever the event is raised later.
    if (!currentQuests[Daily].empty()) handler();
    onQuestDataReady.Subscribe(this, std::move(handler));
}

// ---------------------------------------------------------------- the day's quests

const std::vector<QuestDataBase>& QuestsSystemBase::GetQuests(Kind kind) {
    // A key that was never stored reads as -1, which no day, month or year equals, so the first
    // run leads to a reset.
    const auto isStored = [](const auto& stamp) { return QuestProgress().Get(stamp.first, -1) == stamp.second; };
    if (!Initialize()) engine::Log::Error("Tried to get quests before asset bundles are initialized!");
    else if (!std::ranges::all_of(StampOfToday(questData->version), isStored)) ResetQuests();
    else if (currentQuests[Daily].empty()) ChooseQuests();
    return currentQuests[kind];
}

void QuestsSystemBase::ChooseQuests() {
    currentQuests = {GetQuestData(numDailyQuests, questData->dailyQuests),
                     GetQuestData(numBonusQuests, questData->bonusQuests)};
}

void QuestsSystemBase::ResetQuests() {
    if (!Initialize()) return;
    // The stamp is written before `OnQuestsReset` is called, so a handler there can call
    // `GetQuests` without starting another reset.
    for (const auto& [key, value] : StampOfToday(questData->version)) QuestProgress().Set(key, value);
    ChooseQuests();
    for (const Kind kind : {Daily, Bonus}) {
        const std::size_t count = currentQuests[kind].size();
        // The new lists are filled with false and 0, and have exactly one entry per quest, which
        // `AddQuestProgress` checks for.
        acceptedFlags.Set(kind, std::vector<bool>(count));
        progressValues.Set(kind, std::vector<float>(count));
        finishedFlags.Set(kind, std::vector<bool>(count));
    }
    OnQuestsReset();
}

std::vector<QuestDataBase> QuestsSystemBase::GetQuestData(int count, const std::vector<QuestDataBase>& all) const {
    const int available = static_cast<int>(all.size());
    // Without random choice, the first quests are taken, as many as there are: a count of 5 gives
    // 3 if only 3 exist, and a negative count gives none.
    if (!randomizeQuestsDaily) return {all.begin(), all.begin() + std::clamp(count, 0, available)};
    if (available < count) {
        engine::Log::Error("Error retrieving daily quests, asked for {} quests, but there are only {} quests in the "
                           "scriptable object!",
                           count, available);
        return {};
    }
    const engine::DateTime now = NbGameManager::GetUtcNow();
    // The date is the seed, so the same day gives the same quests after a restart, and the stored
    // lists still fit. Day, month and year occupy separate bits, so no two dates share a seed: 5
    // March 2024 gives 33161216 + 768 + 5 = 33161989.
    engine::Random byDate((now.Year() % 10000) << 14 | now.Month() << 8 | now.Day());
    // Places are drawn until `count` different ones are found. This can end only because the check
    // above made sure that there are enough quests.
    std::vector<int> places;
    while (std::ssize(places) < count) Lists::AddUnique(places, {byDate.Range(0, available)});
    std::vector<QuestDataBase> drawn;
    for (const int place : places) drawn.push_back(all[place]);
    return drawn;
}

std::int64_t QuestsSystemBase::GetTimeUntilQuestsReset() {
    return Calendar::NextDay().ticks - NbGameManager::GetUtcNowTicks();
}

std::optional<std::size_t> QuestsSystemBase::PlaceOf(Kind kind, int questId) {
    // This may reset the quests if the day has changed, so the place always refers to the current
    // ones and can be used with the stored lists.
    const std::vector<QuestDataBase>& quests = GetQuests(kind);
    const auto found = std::ranges::find(quests, questId, &QuestDataBase::QuestID);
    return found == quests.end() ? std::nullopt : std::optional<std::size_t>(found - quests.begin());
}

// ---------------------------------------------------------------- progress and rewards

void QuestsSystemBase::AddQuestProgress(float increment, int questType,
                                        const std::function<bool(const QuestDataBase&)>& isQuestValid) {
    for (const Kind kind : {Daily, Bonus}) {
        // A copy, because `OnQuestProgressFinished` runs inside the loop and may lead to a call
        // that replaces `currentQuests`.
        const std::vector<QuestDataBase> quests = GetQuests(kind);
        // Skips a kind whose stored lists don't fit its quests, for example 3 stored values for 4
        // quests after the number of quests was changed during the day.
        if (progressValues.Get(kind).size() != quests.size() || finishedFlags.Get(kind).size() != quests.size())
            continue;
        for (std::size_t place = 0; place < quests.size(); ++place) {
            if (quests[place].QuestType != questType || (isQuestValid && !isQuestValid(quests[place]))) continue;
            // Progress isn't capped: with 4 of 5 done, an increment of 2 stores 6 and finishes the
            // quest. Later increments still add up, but the flag keeps the quest from finishing
            // twice.
            const float progress = progressValues.At(kind, place) + increment;
            progressValues.Put(kind, place, progress);
            if (finishedFlags.At(kind, place) || progress < static_cast<float>(quests[place].NumRequired)) continue;
            // Stored before the call below, so that progress added from there doesn't finish the
            // quest again.
            finishedFlags.Put(kind, place, true);
            OnQuestProgressFinished(quests[place].QuestID);
        }
    }
}

std::vector<float> QuestsSystemBase::GetCurrentQuestsProgress(Kind kind) const {
    // Doesn't go through `GetQuests`, so these are the values since the last reset, even if a new
    // day has begun.
    return IsQuestDataReady() ? progressValues.Get(kind) : std::vector<float>();
}

bool QuestsSystemBase::IsQuestProgressCompleted(Kind kind, int questId) {
    const auto place = PlaceOf(kind, questId);
    return place && finishedFlags.At(kind, *place);
}

void QuestsSystemBase::OnQuestRewardsAccepted(Kind kind, int questId) {
    if (!IsQuestDataReady()) return;
    const auto place = PlaceOf(kind, questId);
    if (!place)
        return engine::Log::Error("Error accepting quest rewards! The quest with id: {} cannot be found in quest list!",
                                  questId);
    // Only the accepted flag is checked here, so the caller must make sure that the quest is
    // finished.
    if (acceptedFlags.At(kind, *place)) return;
    // Set before the reward is paid, so a repeated call from within `AddQuestRewards` pays
    // nothing.
    acceptedFlags.Put(kind, *place, true);
    AddQuestRewards(currentQuests[kind][*place]);
    OnQuestRewardAccepted(questId);
}

bool QuestsSystemBase::IsQuestRewardsAccepted(Kind kind, int questId) {
    const auto place = PlaceOf(kind, questId);
    // An unknown ID is logged and counts as not accepted.
    if (!place)
        engine::Log::Error(
            "Error checking if {} quest rewards are accepted! The quest with id: {} cannot be found in quest list!",
            kind == Daily ? "daily" : "bonus", questId);
    return place && acceptedFlags.At(kind, *place);
}

bool QuestsSystemBase::QuestsHaveOutstandingRewards(Kind kind) {
    const std::vector<QuestDataBase>& quests = GetQuests(kind);
    // Compares the progress itself rather than the finished flag. Missing entries read as 0 and
    // false.
    for (std::size_t place = 0; place < quests.size(); ++place)
        if (progressValues.At(kind, place) >= static_cast<float>(quests[place].NumRequired) &&
            !acceptedFlags.At(kind, place))
            return true;
    return false;
}
