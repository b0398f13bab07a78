#pragma once

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"
#include "game/core/singletons/AbstractSingleton.h"

#include <span>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace DynamicDifficulty {

struct SeedEloEntry {
    int seed = 0;
    float elo = 0, winRate = 0;
    std::string confidence = "unknown", method = "player_data";

    void Describe(engine::Fields& f);
};

/// The difficulty of games with known seeds, for each type of game.
class SeedEloDatabase : public AbstractSingleton<SeedEloDatabase> {
public:
    bool IsLoaded = false;
    int Version = 0;
    engine::Event<> OnDatabaseReloaded;

    /// Reads a list of entries for this type, or an object with a list for each type. Replaces these types' old lists.
    void LoadFromJson(std::string_view json, const std::string& gameType = {});
    /// Exports the entries of this type, or those of all types if this one isn't loaded.
    std::string ExportToJson(const std::string& gameType = {}) const;
    void Clear();

    /// Returns the entries sorted by rating, the lowest first.
    std::span<const SeedEloEntry> GetPool(const std::string& gameType) const;
    std::vector<SeedEloEntry> GetSeedsInEloRange(const std::string& gameType, float minElo, float maxElo) const;
    /// Returns nullptr for an unknown seed. If a seed is listed twice, returns the later entry.
    const SeedEloEntry* GetEntry(const std::string& gameType, int seed) const;
    bool HasSeed(const std::string& gameType, int seed) const { return GetEntry(gameType, seed) != nullptr; }
    // These return -1 for an unknown seed.
    float GetSeedElo(const std::string& gameType, int seed) const;
    float GetSeedWinRate(const std::string& gameType, int seed) const;

    int GetPoolCount(const std::string& gameType) const { return static_cast<int>(GetPool(gameType).size()); }
    int GetTotalSeedCount() const;
    std::vector<std::string> GetAvailableGameTypes() const;

private:
    void Add(const std::string& gameType, std::vector<SeedEloEntry> entries);

    struct Pool {
        std::vector<SeedEloEntry> byElo;
        std::map<int, SeedEloEntry> bySeed;
    };
    engine::OrderedMap<std::string, Pool> pools;
};

} // namespace DynamicDifficulty
