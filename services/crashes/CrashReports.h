#pragma once

#include "services/Service.h"

namespace services {

/// Where reports of failures go. Throws when a report can't be taken.
class CrashReports : public Service {
public:
    static CrashReports& Instance();

    /// A fact that all later reports carry; an empty value ends it.
    virtual void SetKey(const std::string& key, const std::string& value) = 0;
    /// A line that the next report shows among the last things that happened.
    virtual void AddLine(const std::string& line) = 0;
    virtual void Report(const std::string& message) = 0;
};

} // namespace services
