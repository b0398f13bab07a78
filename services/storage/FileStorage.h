#pragma once

#include "services/cloud/CloudService.h"
#include "services/storage/CloudFile.h"

namespace services {

/// Files of up to 1 MB in the cloud, each with a few facts about it. Each account has its own, "<account>/<name>" or
/// "<account>_<name>", and all players share "recordings/<mode>/<name>". `Database` can change several files at once.
class FileStorage : public CloudService {
public:
    static FileStorage& Instance();

    using Facts = CloudFile::Facts;
    void Upload(const std::string& path, const std::string& bytes, const Facts& facts, Callback<Nothing> done);
    /// Gets nothing if the file doesn't exist, which isn't a failure. Fails if the file is larger than `maxBytes`.
    void Download(const std::string& path, std::size_t maxBytes, Callback<std::optional<std::string>> done);
    void Delete(const std::string& path, Callback<Nothing> done);

    // These fail as `Missing` if the file doesn't exist.
    /// Gets everything except the file's bytes.
    void Describe(const std::string& path, Callback<CloudFile> done);
    /// Adds facts to the file, and keeps its other facts.
    void AddFacts(const std::string& path, const Facts& facts, Callback<Nothing> done);
};

} // namespace services
