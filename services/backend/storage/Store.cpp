/*
 * Keeps nodes and files in two SQL tables, and runs the work on them in transactions. Within one,
 * callers can read many rows, ranges or files ahead in batches. `Get`, `Below` and `GetFile` then
 * hand out those results before they query the database, and changes to nodes drop the results
 * that they make stale. Changes to nodes also collect the paths that listeners may care about,
 * which go to `Commit` and to the caller of `Transaction`. Along the way, `work` adds up an
 * estimate of the cost.
 */
#include "services/backend/storage/Store.h"

#include <algorithm>
#include <deque>
#include <fmt/format.h>

namespace services::backend {
namespace {

constexpr const char* schemaRow = "schema";
constexpr const char* schemaVersion = "1";
// Columns without a value are NULL, and the partial indexes leave those rows out. A query can use
// such an index only if its condition rules out NULL as well. `IF NOT EXISTS` lets this run again
// when another program was faster.
constexpr const char* schema = R"(
    CREATE TABLE IF NOT EXISTS nodes(
        path {path} PRIMARY KEY, value TEXT NOT NULL, list {path}, score BIGINT, player {path}, account {path});
    CREATE INDEX IF NOT EXISTS ranked ON nodes(list, score, path) WHERE list IS NOT NULL;
    CREATE INDEX IF NOT EXISTS owned ON nodes(account) WHERE account IS NOT NULL;
    CREATE INDEX IF NOT EXISTS placed ON nodes(player, list) WHERE list IS NOT NULL;
    CREATE TABLE IF NOT EXISTS files(
        path {path} PRIMARY KEY, facts TEXT NOT NULL, created BIGINT NOT NULL, updated BIGINT NOT NULL,
        player {path}, account {path}, bytes {blob} NOT NULL);
    CREATE INDEX IF NOT EXISTS files_owned ON files(account) WHERE account IS NOT NULL;
)";

// Relative costs. For example, a statement that finds one row with a value of 100 bytes counts as
// 40 + 2 + 0.02 * 100 = 44.
constexpr double workPerStatement = 40, workPerRow = 2, workPerByte = 0.02;

// Missing lists and owners must be NULL rather than empty texts, or the partial indexes would
// include them.
Sql::Argument OrNull(std::string_view text) { return text.empty() ? Sql::Argument() : text; }

/// Returns the first string that sorts after all that begin with `start`.
std::string Behind(std::string start) {
    // The last byte is raised by one, so `a/` becomes `a0`. The paths from `a/` up to but without
    // `a0` include `a/b`, but neither `a` nor `ab`. This relies on paths being sorted by bytes.
    // `start` mustn't be empty.
    ++start.back();
    return start;
}
std::string Inside(std::string_view path) { return std::string(path) + '/'; }

} // namespace

Store::Store(std::unique_ptr<Sql> connection) : sql(std::move(connection)) {
    std::optional<Row> version;
    try {
        // Needs no lock, so opening an existing database doesn't wait for writers.
        Transaction({}, [&] { version = Get(schemaRow); });
    } catch (const UnreadableStorage&) {
        // Has to be caught before its base class, or a damaged database would be taken for one
        // without tables.
        throw;
    } catch (const StorageError&) { // the tables don't exist yet; any other error occurs again below
    }
    if (!version)
        Transaction({schemaRow}, [&] {
            sql->RunScript(fmt::format(schema, fmt::arg("path", sql->PathType()), fmt::arg("blob", sql->BlobType())));
            // Another program may have created the tables since the first look. Its version is
            // then kept and checked below.
            version = Get(schemaRow).value_or(Row{schemaVersion});
            Put(schemaRow, *version);
        });
    if (version->value != schemaVersion) throw UnreadableStorage("it was created by another version of this program");
}

// Runs `work` between `Begin` and `Commit`, and returns the changed paths that may have listeners.
// If anything throws, even the commit, all changes are rolled back and the exception goes on to
// the caller. Transactions can't be nested, because they share the members that are cleared here.
std::vector<std::string> Store::Transaction(const std::vector<std::string>& locks, const std::function<void()>& work) {
    changed.clear();
    // Results that the previous transaction read ahead but didn't use may be out of date by now.
    rowsAhead.clear();
    rangesAhead.clear();
    filesAhead.clear();
    try {
        sql->Begin(locks);
        work();
        sql->Commit(changed);
    } catch (...) {
        sql->Rollback();
        throw;
    }
    return std::move(changed);
}

void Store::AddWorkOn(std::size_t bytes) { work += workPerRow + workPerByte * static_cast<double>(bytes); }

void Store::Run(const char* statement, std::initializer_list<Sql::Argument> arguments, const Sql::EachRow& each) {
    work += workPerStatement;
    sql->Run(statement, arguments, each);
}

std::int64_t Store::Count(const char* statement, std::initializer_list<Sql::Argument> arguments) {
    std::int64_t count = 0;
    Run(statement, arguments, [&](const Sql::Columns& row) { count = row.Number(0).value_or(0); });
    // The database visits each counted row, which is charged as 8 bytes. A count of 1000 adds 2 +
    // 0.02 * 8000 = 162.
    AddWorkOn(static_cast<std::size_t>(count) * 8);
    return count;
}

// ---------------------------------------------------------------- rows

#define SELECT_ROWS "SELECT path, value, list, score, player, account FROM nodes "

static constexpr const char* selectRow = SELECT_ROWS "WHERE path = $1";
static constexpr const char* selectRange = SELECT_ROWS "WHERE path >= $1 AND path < $2 ORDER BY path";

// The column numbers follow the order in `SELECT_ROWS`. The texts are copied, because the columns
// are only valid during the callback. A NULL list or owner becomes empty, which reverses `OrNull`.
static PathAndRow RowIn(const Sql::Columns& row) {
    const auto text = [&](int column) { return std::string(row.Text(column)); };
    return {text(0), {text(1), text(2), row.Number(3), {text(4), text(5)}}};
}

std::vector<PathAndRow> Store::Rows(const char* statement, std::initializer_list<Sql::Argument> arguments) {
    std::vector<PathAndRow> rows;
    Run(statement, arguments,
        [&](const Sql::Columns& row) { AddWorkOn(rows.emplace_back(RowIn(row)).row.value.size()); });
    return rows;
}

// Reads rows and ranges in two batches, so that the later `Get` and `Below` calls needn't wait for
// the database one by one. Their cost isn't counted here but in `TakeAhead`, when a result is
// used.
void Store::ReadAhead(const std::set<std::string>& rows, const std::set<std::string>& ranges) {
    std::vector<std::vector<Sql::Argument>> runs;
    std::vector<std::vector<PathAndRow>*> results;
    for (const std::string& path : rows) {
        runs.push_back({path});
        // The entry exists even if no row is found, so a missing row is known to be missing and
        // isn't looked up again.
        results.push_back(&(rowsAhead[path] = {}));
    }
    sql->RunMany(selectRow, runs,
                 [&](std::size_t run, const Sql::Columns& row) { results[run]->push_back(RowIn(row)); });

    // One statement reads all ranges with the same parent, and whatever is between them.
    const auto parentOf = [](std::string_view path) { return path.substr(0, path.rfind('/') + 1); };
    // `runs` only has views of these strings. A deque doesn't move its elements when it grows,
    // whereas a vector would leave the views dangling.
    std::deque<std::string> bounds;
    std::vector<std::size_t> parentSizes;
    runs.clear();
    for (auto range = ranges.begin(); range != ranges.end();) {
        const std::string &first = *range, *last = &first;
        for (; range != ranges.end() && parentOf(*range) == parentOf(first); ++range) {
            rangesAhead[*range] = {};
            last = &*range;
        }
        // For `a/b` and `a/d`, this run reads from `a/b/` up to `a/d0`.
        runs.push_back({bounds.emplace_back(Inside(first)), bounds.emplace_back(Behind(Inside(*last)))});
        parentSizes.push_back(parentOf(first).size());
    }
    sql->RunMany(selectRange, runs, [&](std::size_t run, const Sql::Columns& row) {
        PathAndRow found = RowIn(row);
        // The search for the slash starts behind the parent. With the parent `a/`, whose size is
        // 2, the row `a/b/x/y` goes to the range `a/b`.
        const std::string range = found.path.substr(0, found.path.find('/', parentSizes[run]));
        if (ranges.contains(range)) rangesAhead[range].push_back(std::move(found));
    });
}

// Returns nothing if the path wasn't read ahead, and an empty list if it was but has no rows.
// Charges the same work as a query would. Each result is handed out once, so reading the path
// again asks the database.
std::optional<std::vector<PathAndRow>> Store::TakeAhead(Ahead& ahead, std::string_view path) {
    const auto found = ahead.find(path);
    if (found == ahead.end()) return std::nullopt;
    work += workPerStatement;
    for (const PathAndRow& each : found->second) AddWorkOn(each.row.value.size());
    return std::move(ahead.extract(found).mapped());
}

std::optional<Row> Store::Get(std::string_view path) {
    auto rows = TakeAhead(rowsAhead, path);
    if (!rows) rows = Rows(selectRow, {path});
    return rows->empty() ? std::nullopt : std::optional(std::move(rows->front().row));
}

std::vector<PathAndRow> Store::Below(std::string_view path) {
    if (auto rows = TakeAhead(rangesAhead, path)) return std::move(*rows);
    return Rows(selectRange, {Inside(path), Behind(Inside(path))});
}

std::int64_t Store::CountBelow(std::string_view path) { return CountBeginning(Inside(path)); }

// Takes `start` as it is, without adding a slash: `a` counts `ab` as well as `a/b`.
std::int64_t Store::CountBeginning(std::string_view start) {
    return Count("SELECT count(*) FROM nodes WHERE path >= $1 AND path < $2", {start, Behind(std::string(start))});
}

// Remembers the count for one `start` only, and may be up to a second behind. A count made at 5000
// ms is reused until 5999 ms. Calls that alternate between two starts count every time. `abs` also
// renews the count if the clock was set back by a second or more.
std::int64_t Store::RecentCount(const std::string& start, std::int64_t nowMs) {
    if (start != lastCount.start || std::abs(nowMs - lastCount.atMs) >= 1000)
        lastCount = {start, nowMs, CountBeginning(start)};
    return lastCount.count;
}

// Compares with `replace` instead of `LIKE`, so `%` and `_` in `text` have no special meaning.
// Each value has to be read in full, so the length of all of them is charged. Without any rows
// both sums are NULL, which gives 0.
std::int64_t Store::CountContaining(std::string_view path, std::string_view text) {
    std::int64_t found = 0;
    Run("SELECT sum(CASE WHEN replace(value, $3, '') <> value THEN 1 ELSE 0 END), sum(length(value)) "
        "FROM nodes WHERE path >= $1 AND path < $2",
        {Inside(path), Behind(Inside(path)), text}, [&](const Sql::Columns& row) {
            found = row.Number(0).value_or(0);
            AddWorkOn(static_cast<std::size_t>(row.Number(1).value_or(0)));
        });
    return found;
}

// The highest score comes first. Equal scores are ordered by path, so the result is the same each
// time.
std::vector<PathAndRow> Store::Highest(std::string_view list, std::int64_t count) {
    return Rows(SELECT_ROWS "WHERE list = $1 ORDER BY score DESC, path DESC LIMIT $2", {list, count});
}

std::vector<PathAndRow> Store::OfPlayer(std::string_view player, std::string_view list) {
    return Rows(SELECT_ROWS "WHERE player = $1 AND list = $2", {player, list});
}

std::vector<PathAndRow> Store::ListedOfPlayer(std::string_view player) {
    return Rows(SELECT_ROWS "WHERE player = $1 AND list IS NOT NULL", {player});
}

std::vector<PathAndRow> Store::WithoutList(std::string_view start) {
    return Rows(SELECT_ROWS "WHERE path >= $1 AND path < $2 AND list IS NULL AND player IS NOT NULL",
                {start, Behind(std::string(start))});
}

#undef SELECT_ROWS

// Must be called for each row that is written or removed. A change of `a/b/c` drops the row
// `a/b/c` and the ranges `a` and `a/b` that were read ahead, because they would show the old
// state.
void Store::NoteChange(std::string_view path) {
    rowsAhead.erase(std::string(path));
    for (std::size_t end = path.find('/'); end != path.npos && !rangesAhead.empty(); end = path.find('/', end + 1))
        rangesAhead.erase(std::string(path.substr(0, end)));

    // Most rows have no listeners, and notifying other programs of a change isn't free.
    const bool mayBeHeard = path.starts_with("nicknames/") || path.starts_with("inbox/") ||
                            path.starts_with("tokens/") || path.ends_with("/onlineTimestamp") ||
                            path.ends_with("/meta");
    // Paths of other kinds are missing from what `Commit` and the caller of `Transaction` receive.
    // To make another kind heard, extend the condition above.
    if (mayBeHeard) changed.emplace_back(path);
}

// Replaces the whole row. A list, score or owner that `row` lacks is cleared, not kept.
void Store::Put(const std::string& path, const Row& row) {
    Run("INSERT INTO nodes VALUES ($1, $2, $3, $4, $5, $6) "
        "ON CONFLICT (path) DO UPDATE SET value = $2, list = $3, score = $4, player = $5, account = $6",
        {path, row.value, OrNull(row.list), row.score ? *row.score : Sql::Argument(), OrNull(row.owner.player),
         OrNull(row.owner.account)});
    work += workPerStatement; // its share of the commit's cost
    AddWorkOn(row.value.size());
    NoteChange(path);
}

// The statement must end with `RETURNING path`, since the removed rows are only noted and charged
// through the rows that it returns.
void Store::RemoveRows(const char* statement, std::initializer_list<Sql::Argument> arguments) {
    Run(statement, arguments, [this](const Sql::Columns& row) {
        work += workPerStatement;
        NoteChange(row.Text(0));
    });
}

void Store::Remove(const std::string& path) { RemoveRows("DELETE FROM nodes WHERE path = $1 RETURNING path", {path}); }

// The row at `path` itself stays.
void Store::RemoveBelow(std::string_view path) {
    RemoveRows("DELETE FROM nodes WHERE path >= $1 AND path < $2 RETURNING path", {Inside(path), Behind(Inside(path))});
}

// Removes the lowest scores first and at most `most` rows, which limits the time of one call. The
// subquery is there because PostgreSQL has no `LIMIT` for `DELETE`.
void Store::RemoveUpTo(std::string_view list, std::int64_t score, std::int64_t most) {
    RemoveRows("DELETE FROM nodes WHERE path IN (SELECT path FROM nodes WHERE list = $1 AND score <= $2 "
               "ORDER BY score, path LIMIT $3) RETURNING path",
               {list, score, most});
}

// Looks up the score at position `count` and removes what is below it. For a count of 3 and the
// scores 9, 7, 5, 5, 2 it finds 5 and removes only the 2, so ties can leave more than `count`
// rows. With fewer rows than `count`, nothing is removed. `count` must be at least 1, because it
// is used as an offset from 0.
void Store::KeepHighest(std::string_view list, std::int64_t count, std::int64_t most) {
    std::optional<std::int64_t> lowest;
    Run("SELECT score FROM nodes WHERE list = $1 ORDER BY score DESC, path DESC LIMIT 1 OFFSET $2", {list, count - 1},
        [&](const Sql::Columns& row) { lowest = row.Number(0); });
    if (lowest) RemoveUpTo(list, *lowest - 1, most);
}

void Store::RemoveOfPlayer(std::string_view player, std::string_view list) {
    RemoveRows("DELETE FROM nodes WHERE player = $1 AND list = $2 RETURNING path", {player, list});
}

// An empty `account` matches nothing, because rows and files without an owner have NULL there.
void Store::RemoveOfAccount(std::string_view account) {
    RemoveRows("DELETE FROM nodes WHERE account = $1 RETURNING path", {account});
    Run("DELETE FROM files WHERE account = $1", {account});
}

// ---------------------------------------------------------------- files

static constexpr const char* selectWithoutBytes =
    "SELECT NULL, facts, length(bytes), created, updated, player, account FROM files WHERE path = $1";

// Both queries for files return these seven columns in the same order. The one without bytes has
// NULL in the first, so `bytes` is empty while the size is still right.
static File FileIn(const Sql::Columns& row) {
    const auto text = [&](int column) { return std::string(row.Text(column)); };
    const auto number = [&](int column) { return row.Number(column).value_or(0); };
    return {text(0), text(1), number(2), number(3), number(4), {text(5), text(6)}};
}

void Store::ReadFilesAhead(const std::set<std::string>& files) {
    std::vector<std::vector<Sql::Argument>> runs;
    std::vector<std::optional<File>*> results;
    for (const std::string& path : files) {
        runs.push_back({path});
        results.push_back(&(filesAhead[path] = std::nullopt));
    }
    sql->RunMany(selectWithoutBytes, runs,
                 [&](std::size_t run, const Sql::Columns& row) { *results[run] = FileIn(row); });
}

// Files that were read ahead lack their bytes, so they can only answer calls with
// `Bytes::Without`. A file that doesn't exist gives `nullopt` either way.
std::optional<File> Store::GetFile(std::string_view path, Bytes bytes) {
    if (const auto ahead = filesAhead.find(path); ahead != filesAhead.end() && bytes == Bytes::Without) {
        work += workPerStatement + workPerRow;
        return std::move(filesAhead.extract(ahead).mapped());
    }
    std::optional<File> file;
    Run(bytes == Bytes::With
            ? "SELECT bytes, facts, length(bytes), created, updated, player, account FROM files WHERE path = $1"
            : selectWithoutBytes,
        {path}, [&](const Sql::Columns& row) {
            file = FileIn(row);
            AddWorkOn(file->bytes.size());
        });
    return file;
}

std::int64_t Store::CountFilesBeginning(std::string_view start) {
    return Count("SELECT count(*) FROM files WHERE path >= $1 AND path < $2", {start, Behind(std::string(start))});
}

// Overwriting a file keeps its first creation time: the update leaves out `created`, so
// `file.createdMs` only matters for new files.
void Store::PutFile(std::string_view path, const File& file) {
    Run("INSERT INTO files VALUES ($1, $2, $3, $4, $5, $6, $7) "
        "ON CONFLICT (path) DO UPDATE SET facts = $2, updated = $4, player = $5, account = $6, bytes = $7",
        {path, file.facts, file.createdMs, file.updatedMs, OrNull(file.owner.player), OrNull(file.owner.account),
         Sql::Blob{file.bytes}});
    work += workPerStatement;
    AddWorkOn(file.bytes.size());
}

// Leaves the bytes and the time of the last update as they are, and does nothing if there is no
// such file.
void Store::SetFacts(std::string_view path, std::string_view facts) {
    Run("UPDATE files SET facts = $2 WHERE path = $1", {path, facts});
}

void Store::RemoveFile(std::string_view path) { Run("DELETE FROM files WHERE path = $1", {path}); }

} // namespace services::backend
