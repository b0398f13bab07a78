#pragma once

#include "services/backend/storage/Sql.h"
#include "tests/support/RunningServer.h"

#include <filesystem>
#include <memory>
#include <ostream>

enum class DatabaseKind { Sqlite, Postgres };
void PrintTo(DatabaseKind kind, std::ostream* out);

/// An empty database for the cloud. PostgreSQL is the one that `postgres.sh` starts; without it this throws.
class TestDatabase {
public:
    explicit TestDatabase(DatabaseKind kind);
    ~TestDatabase();
    TestDatabase(const TestDatabase&) = delete;

    std::unique_ptr<services::backend::Sql> Open() const;
    /// All that are started on it share its certificate.
    std::unique_ptr<RunningServer> StartServer(RunningServer::Settings settings = {}) const;
    struct Outcome {
        int status;
        std::string printed;
    };
    /// `korvane-server` with these arguments, as a shell takes them, until it ends.
    Outcome Run(const std::string& arguments) const;

    /// SQLite's disk takes nothing more, in this process; PostgreSQL drops its connections and takes no new ones.
    void SetOutOfOrder(bool isOutOfOrder) const;

    const DatabaseKind kind;
    std::filesystem::path folder;

private:
    std::string address; ///< Empty for SQLite.
    std::string name;
};
