#pragma once

#include "services/backend/storage/Sql.h"

#include <filesystem>
#include <memory>
#include <unordered_map>

struct sqlite3;
struct sqlite3_stmt;

namespace services::backend {

/// A database in one file, which several programs on this machine may have open.
class Sqlite final : public Sql {
public:
    static constexpr const char* defaultName = "cloud.sqlite";

    /// Creates the file if it doesn't exist, accessible only to its owner.
    explicit Sqlite(const std::filesystem::path& file);

    /// Reads the whole file, and throws `UnreadableStorage` if it is damaged.
    void Check();

    void Run(const char* statement, std::span<const Argument> arguments, const EachRow& each) override;
    void RunScript(const std::string& statements) override;
    const char* PathType() const override { return "TEXT"; }
    const char* BlobType() const override { return "BLOB"; }

    void Begin(const std::vector<std::string>& locks) override;
    void Commit(const std::vector<std::string>& changed) override;
    void Rollback() noexcept override;

    News PollChanges() override;
    std::chrono::milliseconds PollInterval() const override { return std::chrono::milliseconds(500); }

private:
    struct Close {
        void operator()(sqlite3* connection) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    void Expect(int result, int wanted) const;
    sqlite3_stmt* Prepared(const char* statement);
    std::int64_t DataVersion();

    std::unique_ptr<sqlite3, Close> connection;
    std::unordered_map<const char*, std::unique_ptr<sqlite3_stmt, Close>> statements;
    std::int64_t seenVersion = 0;
    bool isNew = false; ///< If true, the file is new and nothing is stored in it yet.
    bool hasUnflushedTables = false;
};

} // namespace services::backend
