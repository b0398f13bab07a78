/*
 * Runs SQLite statements on one worker thread. The public methods wrap their work in a job and
 * append it to a queue; the worker takes the whole queue at once and runs it between BEGIN and
 * COMMIT. The mutex guards the queue, while the connection is used by the worker alone from its
 * start until the destructor has joined it. Rows travel back through a future, and a failure ends
 * either in that future or in the log.
 */
#include "game/accounts/statistics/StatDatabase.h"

#include "engine/core/Text.h"

#include <sqlite3.h>

namespace {

// Doubles the quotes inside a name, so that it stays a single SQL identifier.
std::string Quoted(const std::string& name) { return '"' + engine::text::Replace(name, "\"", "\"\"") + '"'; }

std::vector<std::string> ColumnsOf(const StatDatabase::Row& row) {
    std::vector<std::string> columns;
    for (const auto& [name, value] : row.items()) columns.push_back(Quoted(name));
    return columns;
}

// Places count from 1. What is neither a boolean nor a number must be a text: for null or nested
// values get_ref throws, and the job fails. SQLITE_TRANSIENT makes SQLite copy the text.
void Bind(sqlite3_stmt* statement, int place, const StatDatabase::Row& value) {
    if (value.is_boolean()) sqlite3_bind_int(statement, place, value.get<bool>() ? 1 : 0);
    else if (value.is_number_integer()) sqlite3_bind_int64(statement, place, value.get<std::int64_t>());
    else if (value.is_number()) sqlite3_bind_double(statement, place, value.get<double>());
    else sqlite3_bind_text(statement, place, value.get_ref<const std::string&>().c_str(), -1, SQLITE_TRANSIENT);
}

// A NULL matches none of the types and leaves no key, as in older rows after Verify has added a
// column.
StatDatabase::Row CurrentRow(sqlite3_stmt* statement) {
    auto row = StatDatabase::Row::object();
    for (int column = 0; column < sqlite3_column_count(statement); ++column) {
        const char* name = sqlite3_column_name(statement, column);
        const int type = sqlite3_column_type(statement, column);
        if (type == SQLITE_INTEGER) row[name] = sqlite3_column_int64(statement, column);
        else if (type == SQLITE_FLOAT) row[name] = sqlite3_column_double(statement, column);
        else if (type == SQLITE_TEXT) row[name] = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    }
    return row;
}

} // namespace

StatDatabase::StatDatabase(const std::filesystem::path& file) {
    if (sqlite3_open(file.c_str(), &connection) != SQLITE_OK) {
        // SQLite can hand out a connection even if opening fails, and the destructor doesn't run
        // after a throwing constructor.
        sqlite3_close(connection);
        throw std::runtime_error("the statistics can't be opened");
    }
    worker = std::thread(&StatDatabase::Work, this);
}

StatDatabase::~StatDatabase() {
    // The flag is set by a job, so everything queued earlier is handled first, and the worker only
    // sees it after the COMMIT of that burst.
    Enqueue([this] { isClosing = true; });
    worker.join();
    sqlite3_close(connection);
}

void StatDatabase::Enqueue(std::function<void()> job) {
    const std::lock_guard lock(mutex);
    jobs.push_back(std::move(job));
    wakes.notify_one();
}

void StatDatabase::Work() {
    const auto attempt = [](const std::function<void()>& job) {
        try {
            job();
        } catch (const std::exception& failure) { // a failed statistic is only worth a line in the log
            engine::Log::Error("Statistics error: {}", failure.what());
        }
    };
    while (!isClosing) {
        std::unique_lock lock(mutex);
        wakes.wait(lock, [this] { return !jobs.empty(); });
        // Empties the queue under the lock but runs the jobs without it, so that callers don't
        // wait for the disk.
        const auto burst = std::exchange(jobs, {});
        lock.unlock();
        attempt([this] { Run("BEGIN"); });
        // Each job is attempted separately: after one fails, the others still run and are
        // committed.
        std::ranges::for_each(burst, attempt);
        attempt([this] { Run("COMMIT"); });
    }
}

std::vector<StatDatabase::Row> StatDatabase::Run(const std::string& statement, const Row& values) {
    sqlite3_stmt* prepared = nullptr;
    int result = sqlite3_prepare_v2(connection, statement.c_str(), -1, &prepared, nullptr);
    // Finalizes the statement on every way out, including the throw below.
    const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> owner(prepared, &sqlite3_finalize);
    std::vector<Row> rows;
    if (result == SQLITE_OK) {
        for (int place = 0; const Row& value : values) Bind(prepared, ++place, value);
        while ((result = sqlite3_step(prepared)) == SQLITE_ROW) rows.push_back(CurrentRow(prepared));
    }
    if (result != SQLITE_DONE) throw std::runtime_error(sqlite3_errmsg(connection));
    return rows;
}

void StatDatabase::Verify(const std::string& name, Row example) {
    Enqueue([this, table = Quoted(name), backup = Quoted(name + "_backup"), wanted = ColumnsOf(example)] {
        std::vector<std::string> present;
        for (const Row& column : Run("PRAGMA table_info(" + table + ")")) present.push_back(Quoted(column.at("name")));
        // The order of the columns doesn't matter, only their names.
        if (std::ranges::is_permutation(present, wanted)) return;

        // Rebuilds the table by copying. With A and B present and B and C wanted, B is copied, A
        // is dropped with the backup, and C stays NULL in the old rows.
        if (!present.empty()) Run(fmt::format("ALTER TABLE {} RENAME TO {}", table, backup));
        Run(fmt::format("CREATE TABLE {} ({})", table, fmt::join(wanted, ", ")));
        if (present.empty()) return;
        std::erase_if(present, [&](const std::string& column) { return std::ranges::count(wanted, column) == 0; });
        const std::string kept = fmt::format("{}", fmt::join(present, ", "));
        Run(fmt::format("INSERT INTO {0} ({1}) SELECT {1} FROM {2}", table, kept, backup));
        Run("DROP TABLE " + backup);
    });
}

void StatDatabase::Insert(const std::string& table, Row row) {
    Enqueue([this, table, row = std::move(row)] {
        // Three columns give "?, ?, ?". Names and values come from the same ordered row, so each
        // value meets its column.
        Run(fmt::format("INSERT INTO {} ({}) VALUES ({})", Quoted(table), fmt::join(ColumnsOf(row), ", "),
                        fmt::join(std::vector(row.size(), '?'), ", ")),
            row);
    });
}

std::future<std::vector<StatDatabase::Row>> StatDatabase::ReadAll(const std::string& table) {
    // The task is shared because std::function needs something copyable, and a packaged_task can
    // only be moved. It also passes an exception to the future, so a failed read isn't logged
    // here.
    const auto read = std::make_shared<std::packaged_task<std::vector<Row>()>>(
        [this, table] { return Run("SELECT * FROM " + Quoted(table) + " ORDER BY Timestamp"); });
    auto rows = read->get_future();
    Enqueue([read] { (*read)(); });
    return rows;
}
