/*
 * Keeps known seeds with their ratings and win rates, in one pool for each type of game.
 * LoadFromJson() parses the text and Add() stores the entries twice: in a list sorted by rating,
 * for ranges and export, and in a map for looking up one seed. GetPool() and GetEntry() give
 * access to the pools themselves, so their results must not be used after Clear() or after the
 * type is loaded again.
 */
#include "game/opponents/rating/SeedEloDatabase.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "game/battle/units/stats/Rounding.h"

#include <nlohmann/json.hpp>

namespace DynamicDifficulty {

using json = nlohmann::ordered_json;
namespace Log = engine::Log;

// The keys winRate and wr stand for the same field. ExportToJson() writes wr, so exported text can
// be read back.
void SeedEloEntry::Describe(engine::Fields& f) {
    f("seed", seed)("elo", elo)("winRate", winRate)("wr", winRate)("confidence", confidence)("method", method);
}

void SeedEloDatabase::LoadFromJson(std::string_view text, const std::string& gameType) {
    if (engine::text::Trim(text).empty()) return Log::Warning("[SeedEloDatabase] Empty JSON provided");
    const auto entriesOf = [](const json& list) { return engine::FromJson<std::vector<SeedEloEntry>>(list.dump()); };
    // An error leaves IsLoaded as it was and raises no event, but lists that were added before it
    // stay.
    try {
        const json root = json::parse(text);
        if (root.is_array() && !gameType.empty()) Add(gameType, entriesOf(root));
        if (root.is_object()) {
            if (root.contains("version") && root["version"].is_number()) Version = root["version"];
            for (const auto& [type, list] : root.items())
                if (list.is_array() && !list.empty()) Add(type, entriesOf(list));
        }
    } catch (const std::exception& error) {
        return Log::Error("[SeedEloDatabase] Failed to parse JSON: {}", error.what());
    }
    if (pools.empty()) Log::Warning("[SeedEloDatabase] No mode arrays found in JSON");
    // Set whenever the text could be parsed, even if it held no lists, and before the event, so
    // that listeners already see it.
    IsLoaded = true;
    Log::Info("[SeedEloDatabase] Loaded {} seeds across {} modes", GetTotalSeedCount(), pools.size());
    OnDatabaseReloaded();
}

void SeedEloDatabase::Add(const std::string& gameType, std::vector<SeedEloEntry> entries) {
    Pool pool;
    // Filled in the order of the text, before the sort, so the later of two entries for a seed
    // wins. The sorted list keeps both, so the counts include both.
    for (const SeedEloEntry& entry : entries) pool.bySeed[entry.seed] = entry;
    std::ranges::stable_sort(entries, {}, &SeedEloEntry::elo);
    pool.byElo = std::move(entries);
    pools[gameType] = std::move(pool);
    Log::Info("[SeedEloDatabase] Loaded {} seeds for {}", GetPoolCount(gameType), gameType);
}

std::string SeedEloDatabase::ExportToJson(const std::string& gameType) const {
    json root = {{"version", Version}};
    for (const auto& [type, pool] : pools) {
        if (type != gameType && pools.contains(gameType)) continue;
        // An ordered_json object stores its members in a vector, so this reference must not be
        // used after another type is inserted.
        json& list = root[type] = json::array();
        for (const SeedEloEntry& entry : pool.byElo) {
            // The win rate keeps three decimals: 0.4567 becomes 456.7, then 457, then 0.457. The
            // method isn't written.
            list.push_back({{"seed", entry.seed},
                            {"elo", Rounding::HalfToEvenInt(entry.elo)},
                            {"wr", Rounding::HalfToEvenInt(entry.winRate * 1000) / 1000.0}});
            if (!entry.confidence.empty()) list.back()["confidence"] = entry.confidence;
        }
    }
    return root.dump(2);
}

void SeedEloDatabase::Clear() {
    pools.clear();
    IsLoaded = false;
}

std::span<const SeedEloEntry> SeedEloDatabase::GetPool(const std::string& gameType) const {
    return pools.contains(gameType) ? std::span(pools.at(gameType).byElo) : std::span<const SeedEloEntry>();
}

std::vector<SeedEloEntry> SeedEloDatabase::GetSeedsInEloRange(const std::string& gameType, float minElo,
                                                              float maxElo) const {
    std::vector<SeedEloEntry> found;
    // Both ends of the range are included, and the copies keep the pool's order, the lowest rating
    // first.
    for (const SeedEloEntry& entry : GetPool(gameType))
        if (minElo <= entry.elo && entry.elo <= maxElo) found.push_back(entry);
    return found;
}

const SeedEloEntry* SeedEloDatabase::GetEntry(const std::string& gameType, int seed) const {
    return pools.contains(gameType) && pools.at(gameType).bySeed.contains(seed) ? &pools.at(gameType).bySeed.at(seed)
                                                                                : nullptr;
}

float SeedEloDatabase::GetSeedElo(const std::string& gameType, int seed) const {
    const SeedEloEntry* entry = GetEntry(gameType, seed);
    return entry != nullptr ? entry->elo : -1;
}

float SeedEloDatabase::GetSeedWinRate(const std::string& gameType, int seed) const {
    const SeedEloEntry* entry = GetEntry(gameType, seed);
    return entry != nullptr ? entry->winRate : -1;
}

int SeedEloDatabase::GetTotalSeedCount() const {
    std::size_t count = 0;
    for (const auto& [type, pool] : pools) count += pool.byElo.size();
    return static_cast<int>(count);
}

std::vector<std::string> SeedEloDatabase::GetAvailableGameTypes() const {
    std::vector<std::string> types;
    for (const auto& [type, pool] : pools) types.push_back(type);
    return types;
}

} // namespace DynamicDifficulty
