#pragma once

#include "services/Service.h"

namespace services {

/// One tree of JSON values that all players share, by paths such as "saves/someone/record".
class Database : public Service {
public:
    static Database& Instance();

    /// JSON. None: there is nothing at the path, which is no failure.
    using Stored = std::optional<std::string>;

    virtual void Write(const std::string& path, const std::string& json, Callback<Nothing> done) = 0;
    virtual void Read(const std::string& path, Callback<Stored> done) = 0;
    /// Replaces what is at the path by what `change` makes of it, with nobody's write in between. `change` may run more
    /// than once; by answering none it leaves all as it is. The answer says whether it was changed.
    virtual void Transact(const std::string& path, std::function<Stored(const Stored&)> change,
                          Callback<bool> done) = 0;
    virtual void Delete(const std::string& path, Callback<Nothing> done) = 0;
};

} // namespace services
