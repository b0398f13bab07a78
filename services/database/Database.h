#pragma once

#include "services/cloud/CloudService.h"
#include "services/storage/CloudFile.h"

#include <vector>

namespace services {

/// One tree of JSON values that all players share, by paths such as "saves/<account>/Save". The backend's rules
/// (services/backend/tree/Rules.cpp) say who reads and writes what; `Answer::failure` tells their refusal from a lost
/// connection. Requests are served in the order of asking, and "done" means "on the disk".
class Database : public CloudService {
public:
    static Database& Instance();

    /// JSON, exactly as it was written. None: there is nothing at the path, which is no failure.
    using Stored = std::optional<std::string>;

    void Read(const std::string& path, Callback<Stored> done);
    void Write(const std::string& path, const std::string& json, Callback<Nothing> done);
    void Delete(const std::string& path, Callback<Nothing> done);
    /// Replaces what is at the path by what `change` makes of it, with nobody's write in between. `change` may run more
    /// than once; by answering none it leaves all as it is. The answer says whether it was changed.
    void Transact(const std::string& path, std::function<Stored(const Stored&)> change, Callback<bool> done);

    struct Entry {
        std::string key, json;
    };
    /// The highest entries of a leaderboard, the lowest of them first.
    void ReadLast(const std::string& path, const std::string& orderedBy, int count, Callback<std::vector<Entry>> done);

    /// Nodes and files as they were at one moment, in the order in which they were named.
    struct Snapshot {
        std::vector<Stored> nodes;
        std::vector<std::optional<CloudFile>> files;
    };
    void ReadAll(const std::vector<std::string>& nodes, const std::vector<std::string>& files, Callback<Snapshot> done);

    /// Changes of nodes and files that happen together or not at all; up to 256, and 4 MB.
    ///
    ///     Database::Changes().Expect(device, read).Set(record, json).Upload(file, bytes)
    class Changes {
    public:
        Changes& Set(const std::string& path, const std::string& json);
        Changes& Remove(const std::string& path) { return Set(path, "null"); }
        Changes& Upload(const std::string& file, const std::string& bytes, const CloudFile::Facts& facts = {});
        /// The file's other facts stay. Fails as `Missing` without the file.
        Changes& AddFacts(const std::string& file, const CloudFile::Facts& facts);
        Changes& RemoveFile(const std::string& file);

        // Unless it is still as it was read, nothing is written, and the failure is `Conflict`.
        Changes& Expect(const std::string& path, const Stored& read);
        Changes& ExpectFacts(const std::string& file, const std::optional<CloudFile::Facts>& read);

        backend::Write request;
    };
    void WriteAll(const Changes& changes, Callback<Nothing> done);

    /// Listens for as long as it is kept.
    using Listener = std::shared_ptr<const void>;
    /// Hears the present value, then each change. While the connection is away it hears one failure, and afterwards the
    /// value again. A refusal is the last that it hears.
    [[nodiscard]] Listener Listen(const std::string& path, Callback<Stored> heard);

private:
    void TryTransaction(const std::string& path, std::function<Stored(const Stored&)> change, Callback<bool> done,
                        int triesLeft);
};

} // namespace services
