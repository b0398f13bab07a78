#pragma once

#include "services/backend/storage/Sql.h"

#include <map>
#include <memory>
#include <set>

namespace services::backend {

/// The player and the account that a row or a file belongs to. Either may be empty.
struct Owner {
    std::string player, account;
};

/// One record of the tree as JSON text, so that its numbers and the order of its members stay exactly as written.
struct Row {
    std::string value;
    std::string list;                  ///< Rows in the same list can be queried by score and by player.
    std::optional<std::int64_t> score; ///< What leaderboards sort by. In other lists, usually the time of writing.
    Owner owner;
};
struct PathAndRow {
    std::string path;
    Row row;
};

struct File {
    std::string bytes, facts;
    std::int64_t size = 0, createdMs = 0, updatedMs = 0;
    Owner owner;
};

/// All queries of the backend, for SQLite and PostgreSQL alike. They check no permissions, and throw `StorageError`.
class Store {
public:
    /// Creates the tables if they don't exist.
    explicit Store(std::unique_ptr<Sql> sql);

    /// Runs `work`, and stores either all of its changes or none. Holds these locks against other programs. Without
    /// locks, `work` may only read. Whoever else changes the same rows must hold one of the same locks: otherwise, two
    /// programs could wait for each other. Returns the changed paths that somebody may listen to.
    std::vector<std::string> Transaction(const std::vector<std::string>& locks, const std::function<void()>& work);

    /// Fetches the rows and ranges that this transaction is about to read with `Get` and `Below`, all at once. Callers
    /// are only charged when they read them, so use this for small rows. One statement reads all ranges with the same
    /// parent and everything between them, so they are from the same moment even without a lock.
    void ReadAhead(const std::set<std::string>& rows, const std::set<std::string>& ranges);
    /// Returns whether this range was fetched by `ReadAhead`, and hasn't been read or changed since.
    bool IsAhead(std::string_view range) const { return rangesAhead.contains(range); }
    /// Fetches the files that this transaction is about to read with `GetFile`, but not their bytes.
    void ReadFilesAhead(const std::set<std::string>& files);

    std::optional<Row> Get(std::string_view path);
    /// Returns all rows below `path`, sorted by path.
    std::vector<PathAndRow> Below(std::string_view path);
    std::int64_t CountBelow(std::string_view path);
    std::int64_t CountBeginning(std::string_view start);
    /// Works like `CountBeginning`, but only counts once a second. Use this for thousands of rows.
    std::int64_t RecentCount(const std::string& start, std::int64_t nowMs);
    /// Returns the number of rows below `path` whose value contains this text. Reads them all.
    std::int64_t CountContaining(std::string_view path, std::string_view text);
    /// Returns the rows with the highest scores, highest first.
    std::vector<PathAndRow> Highest(std::string_view list, std::int64_t count);
    std::vector<PathAndRow> OfPlayer(std::string_view player, std::string_view list);
    /// Returns the player's rows in all lists.
    std::vector<PathAndRow> ListedOfPlayer(std::string_view player);
    /// Returns the players' rows whose path begins with `start` and that are in no list.
    std::vector<PathAndRow> WithoutList(std::string_view start);

    void Put(const std::string& path, const Row& row);
    void Remove(const std::string& path);
    void RemoveBelow(std::string_view path);
    /// Removes the rows up to this score, lowest first, but at most `most` of them, because requests wait meanwhile.
    void RemoveUpTo(std::string_view list, std::int64_t score, std::int64_t most);
    /// Removes up to `most` rows, so that only those with the highest scores remain.
    void KeepHighest(std::string_view list, std::int64_t count, std::int64_t most);
    void RemoveOfPlayer(std::string_view player, std::string_view list);
    /// Removes rows and files.
    void RemoveOfAccount(std::string_view account);

    enum class Bytes { With, Without };
    std::optional<File> GetFile(std::string_view path, Bytes bytes);
    std::int64_t CountFilesBeginning(std::string_view start);
    void PutFile(std::string_view path, const File& file);
    void SetFacts(std::string_view path, std::string_view facts);
    void RemoveFile(std::string_view path);

    Sql& Connection() { return *sql; }
    /// Returns the cost of all work so far, roughly in microseconds.
    double Work() const { return work; }
    void AddWorkOn(std::size_t bytes);

private:
    using Ahead = std::map<std::string, std::vector<PathAndRow>, std::less<>>;

    void Run(const char* statement, std::initializer_list<Sql::Argument> arguments, const Sql::EachRow& each = {});
    std::vector<PathAndRow> Rows(const char* statement, std::initializer_list<Sql::Argument> arguments);
    std::optional<std::vector<PathAndRow>> TakeAhead(Ahead& ahead, std::string_view path);
    std::int64_t Count(const char* statement, std::initializer_list<Sql::Argument> arguments);
    void RemoveRows(const char* statement, std::initializer_list<Sql::Argument> arguments);
    void NoteChange(std::string_view path);

    std::unique_ptr<Sql> sql;
    std::vector<std::string> changed;
    struct {
        std::string start;
        std::int64_t atMs, count;
    } lastCount = {};
    Ahead rowsAhead, rangesAhead;
    std::map<std::string, std::optional<File>, std::less<>> filesAhead;
    double work = 0;
};

} // namespace services::backend
