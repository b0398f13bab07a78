#pragma once

#include "engine/core/Event.h"
#include "game/accounts/statistics/GameStat.h"
#include "game/core/singletons/Singleton.h"

/// Stores statistics on the device, for charts. Reads and writes them in the background.
///
///     StatManager::Instance()->RecordStat(CoinStat{...});
///     StatManager::Instance()->FetchStats<CoinStat>();
class StatManager : public Singleton<StatManager> {
public:
    using List = std::vector<std::shared_ptr<const GameStat>>; ///< Oldest first.

    StatManager();
    ~StatManager() override;

    template <std::derived_from<GameStat> T> void RecordStat(T stat) {
        Record(engine::TypeName(typeid(T)), std::make_shared<T>(std::move(stat)));
    }
    /// Loads the statistics of a type, unless this has already been requested.
    template <std::derived_from<GameStat> T> void FetchStats() {
        Fetch(engine::TypeName(typeid(T)), []() -> std::shared_ptr<GameStat> { return std::make_shared<T>(); });
    }
    /// Calls the handler with the existing lists, and then after each change.
    void OnStatListUpdated(engine::Object* owner, std::function<void(const std::string& type, const List&)> handler);
    engine::Event<> OnStatsRecalculated;

    enum class StatPeriod { Daily, Weekly, Monthly, HalfYear, AllTime };
    enum class GroupSize { Hour, Day, Week, Month };
    std::int64_t GetStartDateTicks(std::int64_t endTicks, StatPeriod period) const;
    static GroupSize GetGroupSizeForPeriod(StatPeriod period);
    /// Returns the index of the group that contains the end, counted from the start's group.
    static int GetGroupDifference(GroupSize size, std::int64_t startTicks, std::int64_t endTicks);
    static int GetGroupCount(GroupSize size, std::int64_t startTicks, std::int64_t endTicks);

    void OnUpdate() override;
    void OnDisable() override;

private:
    using Make = std::shared_ptr<GameStat> (*)();
    struct Store;

    Store& StoreFor(const std::string& type, GameStat& example);
    void Record(const std::string& type, std::shared_ptr<GameStat> stat);
    void Fetch(const std::string& type, Make make);
    void TellOf(const std::string& type);

    std::unique_ptr<Store> store;
    std::map<std::string, List> statCache;
    std::optional<std::int64_t> oldestStatTicks;
    engine::Event<const std::string&, const List&> onStatListUpdated;
};
