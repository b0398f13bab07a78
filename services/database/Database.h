#pragma once

#include "services/cloud/CloudService.h"
#include "services/storage/CloudFile.h"

#include <vector>

namespace services {

/// A tree of JSON values that all players share, with paths such as "saves/<account>/Save". The backend's rules
/// (services/backend/tree/Rules.cpp) define who may read and write what. `Answer::failure` distinguishes a refusal from
/// a lost connection. Requests are served in order, and a successful write is on disk.
class Database : public CloudService {
public:
    static Database& Instance();

    /// JSON, or nothing if there is no value at the path. That isn't a failure.
    using Stored = std::optional<std::string>;

    void Read(const std::string& path, Callback<Stored> done);
    void Write(const std::string& path, const std::string& json, Callback<Nothing> done);
    void Delete(const std::string& path, Callback<Nothing> done);
    /// Replaces the value at the path with what `change` returns for it. No other write can come in between, so
    /// `change` may run more than once. If it returns nothing, the value stays as it is. The answer says whether the
    /// value was changed.
    void Transact(const std::string& path, std::function<Stored(const Stored&)> change, Callback<bool> done);

    struct Entry {
        std::string key, json;
    };
    /// Gets the highest entries of a leaderboard, in ascending order.
    void ReadLast(const std::string& path, const std::string& orderedBy, int count, Callback<std::vector<Entry>> done);

    /// Nodes and files as they were at one moment, in the order of the request.
    struct Snapshot {
        std::vector<Stored> nodes;
        std::vector<std::optional<CloudFile>> files;
    };
    void ReadAll(const std::vector<std::string>& nodes, const std::vector<std::string>& files, Callback<Snapshot> done);

    /// Changes to nodes and files that happen together or not at all. Up to 256 changes and expectations, and 4 MB.
    ///
    ///     Database::Changes().Expect(device, read).Set(record, json).Upload(file, bytes)
    class Changes {
    public:
        Changes& Set(const std::string& path, const std::string& json);
        Changes& Remove(const std::string& path) { return Set(path, "null"); }
        Changes& Upload(const std::string& file, const std::string& bytes, const CloudFile::Facts& facts = {});
        /// Adds facts to the file, and keeps its other facts. Fails as `Missing` if the file doesn't exist.
        Changes& AddFacts(const std::string& file, const CloudFile::Facts& facts);
        Changes& RemoveFile(const std::string& file);

        // If the value has changed since it was read, these make the write fail as `Conflict`, and nothing is written.
        Changes& Expect(const std::string& path, const Stored& read);
        Changes& ExpectFacts(const std::string& file, const std::optional<CloudFile::Facts>& read);

        backend::Write request;
    };
    void WriteAll(const Changes& changes, Callback<Nothing> done);

    /// Keep this for as long as you want to listen.
    using Listener = std::shared_ptr<const void>;
    /// Calls `heard` with the current value, and again whenever it has changed. When the connection is lost, `heard`
    /// gets one failure, and the value again after reconnecting. If the backend refuses the request, `heard` gets that
    /// failure and no further call.
    [[nodiscard]] Listener Listen(const std::string& path, Callback<Stored> heard);

private:
    void TryTransaction(const std::string& path, std::function<Stored(const Stored&)> change, Callback<bool> done,
                        int triesLeft);
};

} // namespace services
