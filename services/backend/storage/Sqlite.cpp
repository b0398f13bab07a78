/*
 * Implements `Sql` on one SQLite connection. Statements are prepared at their first use, kept by
 * address, and reset after each run. A new file is filled without waiting for the disk, and the
 * first `Begin` after that commit flushes it and returns to full durability. Changes by other
 * connections are noticed through SQLite's version counter, which tells that something changed but
 * not what.
 */
#include "services/backend/storage/Sqlite.h"

#include <algorithm>
#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>
#include <utility>

namespace services::backend {
namespace {

constexpr int longestWaitForOthersMs = 5000;
// A negative size is in KiB rather than pages, so this is about 32 MB.
constexpr const char* usualCache = "PRAGMA cache_size = -32000";

class SqliteColumns final : public Sql::Columns {
public:
    explicit SqliteColumns(sqlite3_stmt* statement) : statement(statement) {}

    std::string_view Text(int column) const override {
        // For NULL and for empty values SQLite returns a null pointer with size 0, which makes an
        // empty view.
        const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
        return {bytes, static_cast<std::size_t>(sqlite3_column_bytes(statement, column))};
    }
    std::optional<std::int64_t> Number(int column) const override {
        if (sqlite3_column_type(statement, column) == SQLITE_NULL) return std::nullopt;
        return sqlite3_column_int64(statement, column);
    }

private:
    sqlite3_stmt* statement;
};

// SQLite counts parameters from 1. `SQLITE_STATIC` makes it read the caller's memory instead of a
// copy, so the arguments must stay alive until the statement has run.
int Bind(sqlite3_stmt* statement, int at, const Sql::Argument& argument) {
    // SQLite would store NULL for a null pointer.
    const auto start = [](std::string_view text) { return text.empty() ? "" : text.data(); };
    if (const auto* number = std::get_if<std::int64_t>(&argument)) return sqlite3_bind_int64(statement, at, *number);
    if (const auto* text = std::get_if<std::string_view>(&argument))
        return sqlite3_bind_text64(statement, at, start(*text), text->size(), SQLITE_STATIC, SQLITE_UTF8);
    if (const auto* blob = std::get_if<Sql::Blob>(&argument))
        return sqlite3_bind_blob64(statement, at, start(blob->bytes), blob->bytes.size(), SQLITE_STATIC);
    return sqlite3_bind_null(statement, at);
}

} // namespace

void Sqlite::Close::operator()(sqlite3* connection) const { sqlite3_close_v2(connection); }
void Sqlite::Close::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

Sqlite::Sqlite(const std::filesystem::path& file) {
    // Only open the file here to create it: closing an existing one would drop this process's locks on it.
    if (const int made = open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600); made >= 0) {
        close(made);
        isNew = true;
    }
    sqlite3* opened = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, nullptr);
    // SQLite usually provides a connection even if opening failed. Owning it before `Expect` gives
    // access to the error message, and closes it if `Expect` throws.
    connection.reset(opened);
    Expect(result, SQLITE_OK);
    sqlite3_busy_timeout(opened, longestWaitForOthersMs);
    // Creating the tables of a new file doesn't wait for the disk. They are flushed before the next transaction.
    RunScript(isNew ? "PRAGMA synchronous = OFF" : "PRAGMA synchronous = FULL");
    RunScript("PRAGMA journal_mode = WAL");
    RunScript(usualCache);
    // Read last, so that the first poll reports only what others change from here on.
    seenVersion = DataVersion();
}

void Sqlite::Expect(int result, int wanted) const {
    if (result == wanted) return;
    const std::string why = sqlite3_errmsg(connection.get());
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB) throw UnreadableStorage(why);
    throw StorageError(why);
}

void Sqlite::Check() {
    RunScript("PRAGMA cache_size = -2000"); // each page is read once, and caching them all would take longer
    std::string verdict;
    // Stops at the first problem. An intact file gives the single row `ok`.
    Run("PRAGMA quick_check(1)", {}, [&](const Columns& row) { verdict = row.Text(0); });
    if (verdict != "ok") throw UnreadableStorage("the file is damaged");
    RunScript("PRAGMA shrink_memory"); // little of the cache will be needed again
    RunScript(usualCache);
}

// Finds statements by pointer, not by text, so a buffer reused for other SQL would run the old
// statement. `$1` would be a named parameter in SQLite, while `?1` is a numbered one, which fits
// the positions in `Bind`. Every `$` is replaced, even within a quoted text.
sqlite3_stmt* Sqlite::Prepared(const char* statement) {
    auto& prepared = statements[statement];
    if (!prepared) {
        std::string text = statement;
        std::ranges::replace(text, '$', '?');
        sqlite3_stmt* made = nullptr;
        Expect(sqlite3_prepare_v3(connection.get(), text.c_str(), -1, SQLITE_PREPARE_PERSISTENT, &made, nullptr),
               SQLITE_OK);
        prepared.reset(made);
    }
    return prepared.get();
}

void Sqlite::Run(const char* statement, std::span<const Argument> arguments, const EachRow& each) {
    // Resets the statement on every way out, even if `each` throws. Otherwise it would stay active
    // and couldn't be bound again. For the same reason, `each` mustn't run this very statement.
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> running(Prepared(statement), sqlite3_reset);
    int at = 0;
    for (const Argument& argument : arguments) Expect(Bind(running.get(), ++at, argument), SQLITE_OK);
    int result = 0;
    while ((result = sqlite3_step(running.get())) == SQLITE_ROW)
        if (each) each(SqliteColumns(running.get()));
    Expect(result, SQLITE_DONE);
}

void Sqlite::RunScript(const std::string& statements) {
    Expect(sqlite3_exec(connection.get(), statements.c_str(), nullptr, nullptr, nullptr), SQLITE_OK);
}

// SQLite allows one writer at a time, so any lock is for the whole file.
void Sqlite::Begin(const std::vector<std::string>& locks) {
    // Must come before `BEGIN`, because SQLite refuses both commands within a transaction.
    if (hasUnflushedTables) RunScript("PRAGMA synchronous = FULL; PRAGMA wal_checkpoint(FULL)");
    hasUnflushedTables = false;
    // `IMMEDIATE` takes the write lock at once, waiting for other writers if necessary. A plain
    // `BEGIN` that read first and wrote later could fail because another program had written in
    // between.
    Run(locks.empty() ? "BEGIN" : "BEGIN IMMEDIATE", {}, {});
}
void Sqlite::Commit(const std::vector<std::string>&) {
    Run("COMMIT", {}, {});
    // A failed commit throws above and leaves `isNew` set, so the next successful one still counts
    // as the first.
    hasUnflushedTables |= std::exchange(isNew, false);
}
// The result is ignored: if `BEGIN` failed, or SQLite has already rolled back by itself, there is
// nothing left to end.
void Sqlite::Rollback() noexcept { sqlite3_exec(connection.get(), "ROLLBACK", nullptr, nullptr, nullptr); }

// The number changes when another connection commits a change, but not for commits of this
// connection.
std::int64_t Sqlite::DataVersion() {
    std::int64_t version = 0;
    Run("PRAGMA data_version", {}, [&](const Columns& row) { version = row.Number(0).value_or(0); });
    return version;
}

Sql::News Sqlite::PollChanges() {
    const std::int64_t version = DataVersion();
    // `exchange` stores the new version and returns the old one. If 7 was seen and 8 is read, this
    // poll reports news and the next one doesn't.
    return {.anything = std::exchange(seenVersion, version) != version};
}

} // namespace services::backend
