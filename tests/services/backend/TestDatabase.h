#pragma once

#include "services/backend/storage/Sql.h"
#include "tests/support/RunningServer.h"

#include <filesystem>
#include <memory>
#include <ostream>

enum class DatabaseKind { Sqlite, Postgres };
void PrintTo(DatabaseKind kind, std::ostream* out);

/// An empty database for the cloud. Throws if it should be in PostgreSQL, but `postgres.sh` hasn't started that.
class TestDatabase {
public:
    explicit TestDatabase(DatabaseKind kind);
    ~TestDatabase();
    TestDatabase(const TestDatabase&) = delete;

    std::unique_ptr<services::backend::Sql> Open() const;
    /// Starts a server on this database. All servers on one database have the same certificate.
    std::unique_ptr<RunningServer> StartServer(RunningServer::Settings settings = {}) const;
    struct Outcome {
        int status;
        std::string printed;
    };
    /// Runs `korvane-server` with these arguments, which a shell parses, and waits until it ends.
    Outcome Run(const std::string& arguments) const;

    /// Makes the database fail, or work again. SQLite can't write to the disk any more, in this process only.
    /// PostgreSQL drops its connections and accepts no new ones.
    void SetOutOfOrder(bool isOutOfOrder) const;

    const DatabaseKind kind;
    std::filesystem::path folder;
    std::string address; ///< Empty for SQLite.

private:
    std::string name;
};
