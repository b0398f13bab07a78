#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace services {

/// What the event sinks of this machine received: one line of JSON for each call, in one file.
class EventLog {
public:
    using Value = std::variant<std::string, std::int64_t, double>;
    using Values = std::vector<std::pair<std::string, Value>>;
    /// For services that take only texts.
    static Values AsTexts(Values values);

    static void Write(const std::string& channel, const std::string& name, const Values& values = {});

    struct Entry {
        std::string channel, name;
        std::map<std::string, std::string> values; ///< As texts.
    };
    /// The latest ones of this run, for tests.
    static const std::vector<Entry>& Entries();
};

} // namespace services
