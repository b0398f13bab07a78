#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace services {

/// What the event sinks of this machine received: one line of JSON for each call, in one file.
class EventLog {
public:
    using Values = std::vector<std::pair<std::string, std::string>>;

    static void Write(const std::string& channel, const std::string& name, const Values& values = {});

    struct Entry {
        std::string channel, name;
        std::map<std::string, std::string> values;
    };
    /// The latest ones of this run, for tests.
    static const std::vector<Entry>& Entries();
};

} // namespace services
