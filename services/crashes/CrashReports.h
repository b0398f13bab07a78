#pragma once

#include "services/Service.h"

namespace services {

/// Receives reports of failures. Throws if a report can't be taken.
class CrashReports : public Service {
public:
    static CrashReports& Instance();

    /// Adds a fact to all later reports. An empty value removes it.
    virtual void SetKey(const std::string& key, const std::string& value) = 0;
    /// Adds a line to the recent events that later reports contain.
    virtual void AddLine(const std::string& line) = 0;
    virtual void Report(const std::string& message) = 0;
};

} // namespace services
