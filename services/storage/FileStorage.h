#pragma once

#include "services/Service.h"

#include <map>

namespace services {

/// Files in the cloud, by paths, each with a few facts about it.
class FileStorage : public Service {
public:
    static FileStorage& Instance();

    using Facts = std::map<std::string, std::string>;
    virtual void Upload(const std::string& path, const std::string& bytes, const Facts& facts,
                        Callback<Nothing> done) = 0;
    /// None: there is no such file, which is no failure. A larger one than this is.
    virtual void Download(const std::string& path, std::size_t mostBytes,
                          Callback<std::optional<std::string>> done) = 0;
    /// Fails when there is no such file.
    virtual void GetFacts(const std::string& path, Callback<Facts> done) = 0;
    virtual void Delete(const std::string& path, Callback<Nothing> done) = 0;
};

} // namespace services
