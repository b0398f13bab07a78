#pragma once

#include "services/cloud/CloudService.h"
#include "services/storage/CloudFile.h"

namespace services {

/// Files in the cloud of up to 1 MB, each with a few facts about it: an account's own, "<account>/<name>" or
/// "<account>_<name>", and everybody's "recordings/<mode>/<name>". `Database` moves several of them as one.
class FileStorage : public CloudService {
public:
    static FileStorage& Instance();

    using Facts = CloudFile::Facts;
    void Upload(const std::string& path, const std::string& bytes, const Facts& facts, Callback<Nothing> done);
    /// None: there is no such file, which is no failure. A larger one than this is.
    void Download(const std::string& path, std::size_t maxBytes, Callback<std::optional<std::string>> done);
    void Delete(const std::string& path, Callback<Nothing> done);

    // These fail as `Missing` when there is no such file.
    /// All but its bytes.
    void Describe(const std::string& path, Callback<CloudFile> done);
    /// Its other facts stay.
    void AddFacts(const std::string& path, const Facts& facts, Callback<Nothing> done);
};

} // namespace services
