/*
 * Creates a database with a random name for each object, and opens it directly or through a server
 * program. The name serves both as the folder's and as the PostgreSQL database's. Connections,
 * servers and commands find the same data through `folder` and `address`, which the constructor
 * sets. Statements about a whole database go through a separate connection to the database
 * `postgres`.
 */
#include "tests/services/backend/TestDatabase.h"

#include "server/Postgres.h"
#include "services/backend/Secrets.h"
#include "services/backend/storage/Sqlite.h"

#include <csignal>
#include <fmt/format.h>
#include <sys/resource.h>
#include <sys/wait.h>

namespace {

std::filesystem::path BesideTheTests(const char* name) {
    return std::filesystem::read_symlink("/proc/self/exe").replace_filename(name);
}

std::string PostgresAddress(const std::string& database) {
    std::error_code none;
    // The link's target is the folder of the server's socket. With the error code, a missing link
    // leads to the helpful message below.
    const auto folder = std::filesystem::read_symlink(BesideTheTests("test-postgres"), none);
    if (none)
        throw std::runtime_error("No PostgreSQL runs for the tests: use ctest, or tests/services/backend/postgres.sh");
    return fmt::format("host={} user=korvane dbname={}", folder.string(), database);
}

void Administer(const std::string& statement) {
    server::Postgres connection(PostgresAddress("postgres"));
    // Sent apart from the statement, because PostgreSQL refuses CREATE DATABASE in a transaction
    // block, and new defaults apply only to later transactions.
    connection.RunScript("SET default_transaction_read_only = off; SET statement_timeout = 0");
    connection.RunScript(statement);
}

} // namespace

void PrintTo(DatabaseKind kind, std::ostream* out) { *out << (kind == DatabaseKind::Sqlite ? "Sqlite" : "Postgres"); }

// The name must be in lower case: PostgreSQL folds it in the unquoted CREATE DATABASE, but not in
// the address.
TestDatabase::TestDatabase(DatabaseKind kind) : kind(kind), name("korvane_" + services::backend::RandomHex(6)) {
    if (kind == DatabaseKind::Postgres) {
        address = PostgresAddress(name);
        Administer("CREATE DATABASE " + name);
    }
    folder = std::filesystem::temp_directory_path() / name;
    std::filesystem::create_directory(folder);
}

TestDatabase::~TestDatabase() {
    // With an error code, a failed removal can't throw out of the destructor.
    std::error_code leftBehind;
    std::filesystem::remove_all(folder, leftBehind);
}

std::unique_ptr<services::backend::Sql> TestDatabase::Open() const {
    if (kind == DatabaseKind::Postgres) return std::make_unique<server::Postgres>(address);
    return std::make_unique<services::backend::Sqlite>(folder / services::backend::Sqlite::defaultName);
}

std::unique_ptr<RunningServer> TestDatabase::StartServer(RunningServer::Settings settings) const {
    settings.options.insert(settings.options.end(), {"--data", folder.string()});
    settings.database = address;
    return std::make_unique<RunningServer>(settings);
}

TestDatabase::Outcome TestDatabase::Run(const std::string& arguments) const {
    const std::string command = fmt::format("cd '{}' && KORVANE_DATABASE='{}' '{}' {} --data . 2>&1", folder.string(),
                                            address, BesideTheTests("korvane-server").string(), arguments);
    std::FILE* output = popen(command.c_str(), "r");
    if (output == nullptr) throw std::runtime_error("Can't run the server");
    std::string printed;
    // An int can tell EOF from the byte 0xFF. Reading to the end before pclose keeps the server
    // from blocking on a full pipe.
    for (int letter; (letter = std::fgetc(output)) != EOF;) printed += static_cast<char>(letter);
    const int status = pclose(output);
    return {WIFEXITED(status) ? WEXITSTATUS(status) : -1, printed};
}

void TestDatabase::SetOutOfOrder(bool isOutOfOrder) const {
    if (kind == DatabaseKind::Sqlite) {
        // Without this, a write beyond the limit would kill the process instead of failing.
        std::signal(SIGXFSZ, SIG_IGN);
        rlimit size{};
        getrlimit(RLIMIT_FSIZE, &size);
        // Only the soft limit changes, because a process without privileges couldn't raise the
        // hard one again.
        size.rlim_cur = isOutOfOrder ? 1 : size.rlim_max;
        setrlimit(RLIMIT_FSIZE, &size);
        return;
    }
    Administer(fmt::format("ALTER DATABASE {} ALLOW_CONNECTIONS {}", name, !isOutOfOrder));
    // New connections are refused first, or a client could reconnect between the two statements.
    // The 9000 is the longest wait in milliseconds for each connection to end.
    if (isOutOfOrder)
        Administer(
            fmt::format("SELECT pg_terminate_backend(pid, 9000) FROM pg_stat_activity WHERE datname = '{}'", name));
}
