/*
 * Appends each event as a line of JSON to a file in the cache folder and keeps a copy in memory.
 * `Write` fills both from one loop over the values: `AsJson` keeps numbers as numbers for the
 * file, while `AsText` turns them into strings for the copy that `Entries` returns.
 */
#include "services/eventlog/EventLog.h"

#include "engine/platform/Folders.h"

#include <fstream>
#include <nlohmann/json.hpp>

namespace services {
namespace {

constexpr std::uintmax_t largestFile = 4 << 20;

/// Starts a new file if the old one has grown too large. The previous file is kept beside it.
std::ofstream Open() {
    const auto path = engine::Folders::Cache() / "events.log";
    std::error_code none;
    // For a missing file, `file_size` returns the largest possible number and sets `none`, so the
    // size alone would ask for a rename.
    if (std::filesystem::file_size(path, none) > largestFile && !none)
        std::filesystem::rename(path, engine::Folders::Cache() / "events.old.log", none);
    return std::ofstream(path, std::ios::app);
}

nlohmann::ordered_json AsJson(const EventLog::Value& value) {
    return std::visit([](const auto& held) { return nlohmann::ordered_json(held); }, value);
}
std::string AsText(const EventLog::Value& value) {
    const auto* text = std::get_if<std::string>(&value);
    // A string is returned as it is, because `dump` would put it in quotes. The number 5 becomes
    // "5".
    return text != nullptr ? *text : AsJson(value).dump();
}

constexpr std::size_t maxEntries = 2000;
std::vector<EventLog::Entry> entries;

} // namespace

void EventLog::Write(const std::string& channel, const std::string& name, const Values& values) {
    // Opened by the first event, so the size is checked once per run.
    static std::ofstream file = Open();
    nlohmann::ordered_json line = {{"channel", channel}, {"name", name}};
    Entry entry{channel, name, {}};
    for (const auto& [key, value] : values) {
        line[key] = AsJson(value);
        entry.values[key] = AsText(value);
    }
    // Invalid UTF-8 is replaced, where `dump` would throw by default. `std::endl` flushes, so the
    // line isn't lost in the buffer if the game crashes.
    file << line.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace) << std::endl;
    // Drops the oldest 1000 of 2000 entries at once, so the rest has to be moved only once in 1000
    // events.
    if (entries.size() >= maxEntries) entries.erase(entries.begin(), entries.begin() + maxEntries / 2);
    entries.push_back(std::move(entry));
}

EventLog::Values EventLog::AsTexts(Values values) {
    for (auto& [key, value] : values) value = AsText(value);
    return values;
}

const std::vector<EventLog::Entry>& EventLog::Entries() { return entries; }

} // namespace services
