#include "services/crashes/CrashReports.h"

#include "services/eventlog/EventLog.h"

#include <deque>
#include <map>
#include <stdexcept>

namespace services {
namespace {

class LocalCrashReports final : public CrashReports {
public:
    void SetKey(const std::string& key, const std::string& value) override {
        Check();
        if (value.empty()) keys.erase(key);
        else keys[key] = value;
    }
    void AddLine(const std::string& line) override {
        Check();
        lines.push_back(line);
        if (lines.size() > 50) lines.pop_front();
    }
    void Report(const std::string& message) override {
        Check();
        EventLog::Values values(keys.begin(), keys.end());
        std::string last;
        for (const std::string& line : lines) last += line + "\n";
        values.emplace_back("last lines", last);
        EventLog::Write("crash report", message, values);
    }

private:
    void Check() const {
        if (!faults.error.empty()) throw std::runtime_error(faults.error);
    }
    std::map<std::string, std::string> keys;
    std::deque<std::string> lines;
};

} // namespace

CrashReports& CrashReports::Instance() {
    static LocalCrashReports reports;
    return reports;
}

} // namespace services
