#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace services {

/// Records the events of analytics and other services: one line of JSON for each.
class EventLog {
public:
    using Value = std::variant<std::string, std::int64_t, double>;
    using Values = std::vector<std::pair<std::string, Value>>;
    /// Converts all values to strings, for services that accept nothing else.
    static Values AsTexts(Values values);

    static void Write(const std::string& channel, const std::string& name, const Values& values = {});

    struct Entry {
        std::string channel, name;
        std::map<std::string, std::string> values; ///< Converted to strings.
    };
    /// Returns the latest events of this run, for tests.
    static const std::vector<Entry>& Entries();
};

} // namespace services
