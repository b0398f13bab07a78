/*
 * Keeps a list of statistics per type in memory, and saves them through a database with its own
 * thread. Recording always queues a row, but extends the list only if a fetch has created it.
 * Fetching creates an empty list and keeps a future, which OnUpdate polls; the rows that arrive go
 * in front of what was recorded meanwhile. Both ways end by telling the listeners. The database is
 * opened on first use and closed by OnDisable, after which the next use opens it again.
 */
#include "game/accounts/statistics/StatManager.h"

#include "engine/core/Json.h"
#include "engine/platform/Folders.h"
#include "game/accounts/statistics/StatDatabase.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/transfer/SaveGrabber.h"

using engine::Clock;

namespace {

std::filesystem::path StatisticsFile() { return engine::Folders::Data() / "PlayerStats.bytes"; }

StatDatabase::Row RowOf(GameStat& stat) { return StatDatabase::Row::parse(engine::ToJson(stat)); }

void FillFrom(StatDatabase::Row row, GameStat& stat) {
    // The object's own row shows which fields are booleans, so a stored 1 becomes true again.
    // Absent columns are skipped, because operator[] would add them as null.
    const StatDatabase::Row kinds = RowOf(stat);
    for (const auto& [name, value] : kinds.items()) // the database stores booleans as numbers
        if (value.is_boolean() && row.contains(name)) row[name] = row[name] != 0;
    engine::FromJson(row.dump(), stat);
}

} // namespace

// What lives only as long as the database is open. Destroying it drops unfinished fetches and
// waits for the queued jobs.
struct StatManager::Store {
    struct Fetching {
        std::future<std::vector<StatDatabase::Row>> rows;
        Make make;
    };
    StatDatabase database{StatisticsFile()};
    std::set<std::string> verified;
    std::map<std::string, Fetching> fetches;
};

StatManager::StatManager() = default;
StatManager::~StatManager() = default;

StatManager::Store& StatManager::StoreFor(const std::string& type, GameStat& example) {
    if (!store) store = std::make_unique<Store>();
    SaveGrabber::RegisterSavePath(StatisticsFile());
    // Only the first use of a type queues the check of its table. As jobs run in order, it comes
    // before the type's first insert or read.
    if (store->verified.insert(type).second) store->database.Verify(type, RowOf(example));
    return *store;
}

void StatManager::OnDisable() {
    if (!store) return;
    // Lists that still wait for their rows are removed, so that a later Fetch requests them again.
    // Complete lists stay.
    for (const auto& [type, fetching] : store->fetches) statCache.erase(type);
    store.reset();
}

// ---------------------------------------------------------------- recording and fetching

void StatManager::Record(const std::string& type, std::shared_ptr<GameStat> stat) {
    if (stat->Timestamp == 0) stat->Timestamp = NbGameManager::GetUtcNowTicks();
    StoreFor(type, *stat).database.Insert(type, RowOf(*stat));
    // Without a list there is nothing to extend: a later fetch will read this row from the
    // database.
    if (stat->HideFromGraphs || !statCache.contains(type)) return;
    statCache[type].push_back(std::move(stat));
    TellOf(type);
}

void StatManager::Fetch(const std::string& type, Make make) {
    // The entry itself, even if empty, marks the type as requested.
    if (!statCache.try_emplace(type).second) return;
    Store& ready = StoreFor(type, *make());
    // Inserts queued before this read are part of its rows, and later ones are added to the list
    // by Record, so no record appears twice.
    ready.fetches[type] = {ready.database.ReadAll(type), make};
}

void StatManager::OnUpdate() {
    if (!store) return;
    // Looks without waiting, and handles at most one fetch per call.
    const auto arrived = std::ranges::find_if(store->fetches, [](const auto& each) {
        return each.second.rows.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    });
    if (arrived == store->fetches.end()) return;
    // Removed before get(), which can be called only once and rethrows the exception of a failed
    // read.
    auto fetch = store->fetches.extract(arrived);

    List fetched;
    for (StatDatabase::Row& row : fetch.mapped().rows.get()) {
        const std::shared_ptr<GameStat> stat = fetch.mapped().make();
        FillFrom(std::move(row), *stat);
        // Spans all fetched types. The first statistic is compared with itself.
        oldestStatTicks = std::min(oldestStatTicks.value_or(stat->Timestamp), stat->Timestamp);
        fetched.push_back(stat);
    }
    List& list = statCache[fetch.key()]; // includes what was recorded since the fetch began
    list.insert(list.begin(), fetched.begin(), fetched.end());
    TellOf(fetch.key());
}

void StatManager::TellOf(const std::string& type) {
    onStatListUpdated(type, statCache[type]);
    OnStatsRecalculated();
}

void StatManager::OnStatListUpdated(engine::Object* owner,
                                    std::function<void(const std::string&, const List&)> handler) {
    // Includes lists whose fetch is still under way, which may be empty. The handler is moved away
    // only after this loop.
    for (const auto& [type, list] : statCache) handler(type, list);
    onStatListUpdated.Subscribe(owner, std::move(handler));
}

// ---------------------------------------------------------------- periods

std::int64_t StatManager::GetStartDateTicks(std::int64_t endTicks, StatPeriod period) const {
    // Indexed by StatPeriod, so both orders must match. The last entry serves AllTime while
    // nothing has been fetched.
    constexpr int days[] = {1, 7, 30, 180, 30};
    if (period == StatPeriod::AllTime && oldestStatTicks) return *oldestStatTicks;
    return endTicks - days[static_cast<int>(period)] * Clock::ticksPerDay;
}

StatManager::GroupSize StatManager::GetGroupSizeForPeriod(StatPeriod period) {
    if (period == StatPeriod::AllTime) return GroupSize::Month;
    return period == StatPeriod::HalfYear ? GroupSize::Week : GroupSize::Day;
}

int StatManager::GetGroupDifference(GroupSize size, std::int64_t startTicks, std::int64_t endTicks) {
    const engine::DateTime start{startTicks}, end{endTicks};
    // Counts calendar months and ignores the day: November to the next February gives 12 + 2 - 11
    // = 3.
    if (size == GroupSize::Month) return (end.Year() - start.Year()) * 12 + end.Month() - start.Month();
    const std::int64_t length = size == GroupSize::Hour ? Clock::ticksPerHour : Clock::ticksPerDay;
    return static_cast<int>((endTicks - startTicks) / length / (size == GroupSize::Week ? 7 : 1));
}

// Weeks are rounded up, so 8 days make 2 groups. January to March makes 2 + 1 = 3 months, while
// days and hours count only completed ones.
int StatManager::GetGroupCount(GroupSize size, std::int64_t startTicks, std::int64_t endTicks) {
    const auto days = static_cast<float>(static_cast<double>(endTicks - startTicks) / Clock::ticksPerDay);
    if (size == GroupSize::Week) return static_cast<int>(std::ceil(days / 7));
    return GetGroupDifference(size, startTicks, endTicks) + (size == GroupSize::Month ? 1 : 0);
}
