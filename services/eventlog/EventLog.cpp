#include "services/eventlog/EventLog.h"

#include "engine/platform/Folders.h"

#include <fstream>
#include <nlohmann/json.hpp>

namespace services {
namespace {

constexpr std::uintmax_t largestFile = 4 << 20;

/// Begins a new file when the old one has grown large; the one before stays beside it.
std::ofstream Open() {
    const auto path = engine::Folders::Cache() / "events.log";
    std::error_code none;
    if (std::filesystem::file_size(path, none) > largestFile && !none)
        std::filesystem::rename(path, engine::Folders::Cache() / "events.old.log", none);
    return std::ofstream(path, std::ios::app);
}

constexpr std::size_t mostEntries = 2000;
std::vector<EventLog::Entry> entries;

} // namespace

void EventLog::Write(const std::string& channel, const std::string& name, const Values& values) {
    static std::ofstream file = Open();
    nlohmann::ordered_json line = {{"channel", channel}, {"name", name}};
    Entry entry{channel, name, {}};
    for (const auto& [key, value] : values) {
        line[key] = value;
        entry.values[key] = value;
    }
    file << line.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace) << std::endl;
    if (entries.size() >= mostEntries) entries.erase(entries.begin(), entries.begin() + mostEntries / 2);
    entries.push_back(std::move(entry));
}

const std::vector<EventLog::Entry>& EventLog::Entries() { return entries; }

} // namespace services
