/*
 * Runs SQL over one libpq connection, in pipeline mode to save round trips. `Send` queues a
 * prepared statement and counts it in `uncollected`. `Collect` waits for the results of all queued
 * statements and throws the first error. So in a transaction, a failed write may only show in a
 * later call, at the latest in `Commit`. `Begin` takes the locks, and `Commit` or `Rollback`
 * releases them. `Begin` and `PollChanges` replace a lost connection through `StayConnected`.
 */
#include "server/Postgres.h"

#include <endian.h>
#include <fmt/format.h>
#include <libpq-fe.h>
#include <ranges>
#include <utility>

namespace server {
namespace {

using services::backend::Sql;
using services::backend::StorageError;

constexpr const char* unreachable = "Can't connect to PostgreSQL: it doesn't respond, or refuses the login";
constexpr auto betweenAttempts = std::chrono::seconds(1);
// By default, PostgreSQL refuses notices of 8000 bytes or more.
constexpr std::size_t longestNotice = 7900;
constexpr int binary = 1;

// The `enable_` settings make every query use its index. Otherwise, the planner could choose a plan that is only fast
// while the tables are small.
constexpr const char* sessionSettings = R"(
    SET synchronous_commit = on; SET default_transaction_read_only = on;
    SET default_transaction_isolation = 'read committed';
    SET statement_timeout = '8s'; SET idle_in_transaction_session_timeout = '8s'; SET client_min_messages = error;
    SET plan_cache_mode = force_generic_plan; SET enable_seqscan = off; SET enable_bitmapscan = off;
    SET enable_sort = off; SET jit = off;
    LISTEN korvane)";

/// Returns the same number in every program and on every machine.
std::uint32_t NumberOfLock(std::string_view name) {
    // This is FNV-1a with 32 bits. Two names with the same number merely share a lock.
    std::uint32_t hash = 2166136261;
    for (const unsigned char letter : name) hash = (hash ^ letter) * 16777619;
    return hash;
}

// Spells an array for PostgreSQL, such as {3,17}. The set keeps it sorted and free of duplicates.
std::string ListOf(const std::set<std::uint32_t>& numbers) { return fmt::format("{{{}}}", fmt::join(numbers, ",")); }

// Reads one row of a result in place. The texts point into the result, so they are valid only as
// long as it is.
class PostgresColumns final : public Sql::Columns {
public:
    PostgresColumns(const PGresult* result, int row) : result(result), row(row) {}

    std::string_view Text(int column) const override {
        return {PQgetvalue(result, row, column), static_cast<std::size_t>(PQgetlength(result, row, column))};
    }
    std::optional<std::int64_t> Number(int column) const override {
        if (PQgetisnull(result, row, column) != 0) return std::nullopt;
        // Binary numbers have their highest byte first: the bytes 0, 0, 1, 2 give 258. Eight bytes
        // fill the whole number, so its sign survives.
        std::uint64_t number = 0; // numbers of only four bytes are lengths, which are never negative
        for (const unsigned char byte : Text(column)) number = number << 8 | byte;
        return static_cast<std::int64_t>(number);
    }

private:
    const PGresult* result;
    int row;
};

} // namespace

void Postgres::Release::operator()(pg_conn* connection) const { PQfinish(connection); }
void Postgres::Release::operator()(pg_result* result) const { PQclear(result); }

Postgres::Postgres(std::string address) : address(std::move(address)) { StayConnected(); }

void Postgres::StayConnected() {
    if (connection && PQstatus(connection.get()) == CONNECTION_OK) return;
    // Fails at once for a second after the last attempt, so that callers don't each wait for the
    // connection's timeout.
    if (std::chrono::steady_clock::now() < nextAttempt) throw StorageError(unreachable);
    // Settings in the address override the ones before it.
    const char* names[] = {"connect_timeout", "tcp_user_timeout", "keepalives_idle", "dbname", "client_encoding", {}};
    const char* values[] = {"3", "8000", "5", address.c_str(), "UTF8", {}};
    // The 1 lets "dbname" hold a whole connection string.
    connection.reset(PQconnectdbParams(names, values, 1));
    nextAttempt = std::chrono::steady_clock::now() + betweenAttempts;
    // Prepared statements belong to one connection, so the new one knows none.
    statementNames.clear();
    uncollected = 0;
    // Notices sent while there was no connection are lost, so `PollChanges` must report that
    // anything may have changed.
    hasMissedNews = true;
    try {
        if (PQstatus(connection.get()) != CONNECTION_OK) throw StorageError(unreachable);
        PQsetNoticeProcessor(
            connection.get(), [](void*, const char*) {}, nullptr);
        RunScript(sessionSettings);
    } catch (const StorageError&) {
        // Otherwise, the next call would find a working connection and use it without the
        // session's settings.
        connection.reset();
        throw;
    }
}

/// Returns a successful result. Otherwise, throws only the main message: libpq's other texts name the database server,
/// and the details of an error quote rows.
Postgres::Result Postgres::Checked(pg_result* given) const {
    Result result(given);
    const ExecStatusType status = PQresultStatus(given);
    if (status == PGRES_COMMAND_OK || status == PGRES_TUPLES_OK) return result;
    const char* why = PQresultErrorField(given, PG_DIAG_MESSAGE_PRIMARY);
    throw StorageError(why != nullptr && PQstatus(connection.get()) == CONNECTION_OK ? why : unreachable);
}

void Postgres::RunScript(const std::string& statements) {
    // `PQexec` doesn't work in pipeline mode, which `Collect` leaves.
    Collect();
    Checked(PQexec(connection.get(), statements.c_str()));
}

const std::string& Postgres::Prepared(const char* statement) {
    if (const auto known = statementNames.find(statement); known != statementNames.end()) return known->second;
    // Preparing waits for its answer outside the pipeline. So the first use of a statement also
    // checks all those queued before it.
    Collect();
    std::string name = fmt::format("s{}", statementNames.size());
    Checked(PQprepare(connection.get(), name.c_str(), statement, 0, nullptr));
    return statementNames[statement] = std::move(name);
}

void Postgres::Send(const char* statement, std::span<const Argument> arguments) {
    const std::size_t count = arguments.size();
    // Keeps the numbers in network byte order while `values` points to them, so it must not grow
    // below.
    std::vector<std::uint64_t> numbers(count);
    std::vector<const char*> values(count);
    std::vector<int> lengths(count), formats(count, binary);
    for (std::size_t i = 0; i < count; ++i) {
        if (std::holds_alternative<std::monostate>(arguments[i])) continue;
        std::string_view bytes;
        if (const auto* number = std::get_if<std::int64_t>(&arguments[i])) {
            numbers[i] = htobe64(static_cast<std::uint64_t>(*number));
            bytes = {reinterpret_cast<const char*>(&numbers[i]), sizeof numbers[i]};
        } else if (const auto* blob = std::get_if<Blob>(&arguments[i])) bytes = blob->bytes;
        else bytes = std::get<std::string_view>(arguments[i]);
        // A null pointer means SQL's NULL, so an empty text needs a real one.
        values[i] = bytes.empty() ? "" : bytes.data();
        lengths[i] = static_cast<int>(bytes.size());
    }
    const char* name = Prepared(statement).c_str();
    if (PQenterPipelineMode(connection.get()) == 0 ||
        PQsendQueryPrepared(connection.get(), name, static_cast<int>(count), values.data(), lengths.data(),
                            formats.data(), binary) == 0)
        GiveUpConnection();
    ++uncollected;
}

std::vector<Postgres::Result> Postgres::Collect() {
    std::vector<Result> results;
    if (uncollected == 0) return results;
    // Ends the batch. After an error, the server skips everything up to this point.
    if (PQpipelineSync(connection.get()) == 0) GiveUpConnection();
    for (; uncollected > 0; --uncollected) {
        results.emplace_back(PQgetResult(connection.get()));
        // A null follows each statement's result, and must be read before the next result.
        const Result endOfStatement(PQgetResult(connection.get()));
    }
    const Result end(PQgetResult(connection.get()));
    if (PQresultStatus(end.get()) != PGRES_PIPELINE_SYNC || PQexitPipelineMode(connection.get()) == 0)
        GiveUpConnection();
    // Checks only now that the connection has left pipeline mode, so that it stays usable after an
    // error. The first failure is the real one: the statements after it were only skipped.
    for (Result& result : results) result = Checked(result.release());
    return results;
}

// Always throws, so callers don't continue without a connection. `StayConnected` makes a new one
// later.
void Postgres::GiveUpConnection() {
    connection.reset();
    uncollected = 0;
    throw StorageError(unreachable);
}

void Postgres::Run(const char* statement, std::span<const Argument> arguments, const EachRow& each) {
    Send(statement, arguments);
    // Leaves the statement queued, because nobody wants its rows. If it fails, the transaction
    // can't commit.
    if (!each && isInTransaction) return;
    const Result result = std::move(Collect().back());
    for (int row = 0; each && row < PQntuples(result.get()); ++row) each(PostgresColumns(result.get(), row));
}

void Postgres::RunMany(const char* statement, const std::vector<std::vector<Argument>>& runs,
                       const EachRowOfRun& each) {
    if (runs.empty()) return;
    for (const std::vector<Argument>& arguments : runs) Send(statement, arguments);
    const std::vector<Result> results = Collect();
    for (std::size_t run = 0; run < runs.size(); ++run) {
        // Statements queued earlier come first in the results. With 3 of those and 4 runs, there
        // are 7 results, and run 0 has the one at index 3.
        const PGresult* result = results[results.size() - runs.size() + run].get();
        for (int row = 0; row < PQntuples(result); ++row) each(run, PostgresColumns(result, row));
    }
}

void Postgres::Begin(const std::vector<std::string>& locks) {
    StayConnected();
    if (locks.empty()) return; // each statement sees a consistent state by itself
    isInTransaction = true;
    Send("BEGIN READ WRITE", {});
    heldLocks.clear();
    // -1 stands for everything. No name has this number.
    holdsEverything = std::ranges::count(locks, everything) > 0;
    // Excludes all other transactions that take locks here, because they share this number.
    if (holdsEverything) return Send("SELECT pg_advisory_xact_lock(-1)", {});
    // Every program takes locks in the same order, so that they can't deadlock. Row locks wouldn't cover missing rows.
    for (const std::string& lock : locks) heldLocks.insert(NumberOfLock(lock));
    const std::string list = ListOf(heldLocks);
    const Argument argument = list;
    // Shared, so that transactions with different names run side by side, but not beside one that
    // holds everything.
    Send("SELECT pg_advisory_xact_lock_shared(-1)", {});
    Send("SELECT pg_advisory_xact_lock(k) FROM unnest($1::text::bigint[]) k", {&argument, 1});
}

bool Postgres::TryLock(const std::vector<std::string>& locks) {
    std::set<std::uint32_t> missing;
    for (const std::string& lock : locks)
        if (const std::uint32_t number = NumberOfLock(lock); !heldLocks.contains(number)) missing.insert(number);
    if (missing.empty() || holdsEverything) return true;
    const std::string list = ListOf(missing);
    const Argument argument = list;
    std::int64_t refused = 0;
    // Only tries, because waiting for more locks out of order could deadlock. Counts those that it
    // didn't get.
    Run("SELECT count(*) FROM unnest($1::text::bigint[]) k WHERE NOT pg_try_advisory_xact_lock(k)", {&argument, 1},
        [&](const Columns& row) { refused = row.Number(0).value_or(0); });
    // After a refusal, the locks that were granted stay held until the transaction ends, but
    // aren't listed. Asking for them again succeeds.
    if (refused == 0) heldLocks.merge(missing);
    return refused == 0;
}

void Postgres::Commit(const std::vector<std::string>& changed) {
    if (!isInTransaction) return;
    // A notice contains only paths, one per line. The servers that receive it read the rows themselves.
    for (auto path = changed.begin(); path != changed.end();) {
        std::string notice;
        for (; path != changed.end() && notice.size() + path->size() < longestNotice; ++path) notice += *path + '\n';
        const Argument argument = notice;
        // PostgreSQL delivers the notice only when the transaction commits, so its receivers find
        // the new rows.
        Send("SELECT pg_notify('korvane', $1)", {&argument, 1});
    }
    Send("COMMIT", {}); // skipped if anything before it has failed
    // If this throws, `isInTransaction` stays true, so that `Rollback` still acts.
    Collect();
    isInTransaction = false;
}

void Postgres::Rollback() noexcept {
    if (!std::exchange(isInTransaction, false)) return;
    try {
        // This also fails if a queued statement has failed, because `RunScript` collects first.
        RunScript("ROLLBACK");
    } catch (const StorageError&) {
        connection.reset(); // closing the connection also ends the transaction
    }
}

Sql::News Postgres::PollChanges() {
    StayConnected();
    if (PQconsumeInput(connection.get()) == 0) throw StorageError(unreachable);
    News news{.anything = std::exchange(hasMissedNews, false)};
    using Notice = std::unique_ptr<PGnotify, decltype(&PQfreemem)>;
    while (const Notice notice{PQnotifies(connection.get()), &PQfreemem}) {
        // PostgreSQL sends a connection its own notices too.
        if (notice->be_pid == PQbackendPID(connection.get())) continue;
        for (const auto path : std::views::split(std::string_view(notice->extra), '\n'))
            if (!path.empty()) news.paths.emplace_back(path.begin(), path.end());
    }
    return news;
}

} // namespace server
