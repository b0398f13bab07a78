#pragma once

#include "services/backend/storage/Sql.h"

#include <memory>
#include <set>
#include <unordered_map>

struct pg_conn;
struct pg_result;

namespace server {

/// The cloud's database in PostgreSQL, which several servers can share. Reconnects if the connection is lost.
class Postgres final : public services::backend::Sql {
public:
    /// In libpq's format: "postgresql://user@host/name" or "host=... dbname=...". It is never logged.
    explicit Postgres(std::string address);

    void Run(const char* statement, std::span<const Argument> arguments, const EachRow& each) override;
    void RunMany(const char* statement, const std::vector<std::vector<Argument>>& runs,
                 const EachRowOfRun& each) override;
    void RunScript(const std::string& statements) override;
    const char* PathType() const override { return R"(TEXT COLLATE "C")"; }
    const char* BlobType() const override { return "BYTEA"; }

    void Begin(const std::vector<std::string>& locks) override;
    bool TryLock(const std::vector<std::string>& locks) override;
    void Commit(const std::vector<std::string>& changed) override;
    void Rollback() noexcept override;

    News PollChanges() override;
    std::chrono::milliseconds PollInterval() const override { return std::chrono::milliseconds(10); }

private:
    struct Release {
        void operator()(pg_conn* connection) const;
        void operator()(pg_result* result) const;
    };
    using Result = std::unique_ptr<pg_result, Release>;

    void StayConnected();
    Result Checked(pg_result* result) const;
    const std::string& Prepared(const char* statement);
    /// `Send` queues a statement. `Collect` waits for all statements since the last call, and returns their results.
    void Send(const char* statement, std::span<const Argument> arguments);
    std::vector<Result> Collect();
    [[noreturn]] void GiveUpConnection();

    const std::string address;
    std::unique_ptr<pg_conn, Release> connection;
    std::unordered_map<const char*, std::string> statementNames;
    std::chrono::steady_clock::time_point nextAttempt;
    std::size_t uncollected = 0;
    std::set<std::uint32_t> heldLocks;
    bool isInTransaction = false, holdsEverything = false, hasMissedNews = false;
};

} // namespace server
