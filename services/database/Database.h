#pragma once

#include "services/Service.h"

namespace services {

/// One tree of JSON values that all players share, by paths such as "saves/someone/record".
class Database : public Service {
public:
    static Database& Instance();

    virtual void Write(const std::string& path, const std::string& json, Callback<Nothing> done) = 0;
    /// Fails when there is nothing at the path.
    virtual void Read(const std::string& path, Callback<std::string> done) = 0;
    virtual void Delete(const std::string& path, Callback<Nothing> done) = 0;
};

} // namespace services
