#pragma once

#include "services/backend/storage/Sql.h"

#include <map>
#include <memory>
#include <set>

namespace services::backend {

/// Who wrote a row or a file. Either may be empty.
struct Owner {
    std::string player, account;
};

/// One record of the tree, as JSON text: the order of its members and its numbers stay exactly as they were written.
struct Row {
    std::string value;
    std::string list;                  ///< The rows of a list can be had by score, and by player.
    std::optional<std::int64_t> score; ///< Outside the leaderboards, when it was written.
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

/// Every query of the backend, once for both databases. It judges nothing. All throw `StorageError`.
class Store {
public:
    /// Makes the tables when they aren't there.
    explicit Store(std::unique_ptr<Sql> sql);

    /// All of `work` or nothing. It holds these locks against other programs; without any it may only read. Answers the
    /// changed paths that somebody may listen to.
    std::vector<std::string> Transaction(const std::vector<std::string>& locks, const std::function<void()>& work);

    /// Fetches in one go what this transaction is about to `Get`, and to read `Below`. It costs nobody anything before
    /// he reads it, so it is for what is small.
    void ReadAhead(const std::set<std::string>& rows, const std::set<std::string>& ranges);

    std::optional<Row> Get(std::string_view path);
    /// In the order of their paths.
    std::vector<PathAndRow> Below(std::string_view path);
    std::int64_t CountBelow(std::string_view path);
    /// The highest first.
    std::vector<PathAndRow> Highest(std::string_view list, std::int64_t count);
    std::vector<PathAndRow> OfPlayer(std::string_view player, std::string_view list);
    /// Of all lists.
    std::vector<PathAndRow> ListedOfPlayer(std::string_view player);
    /// Rows that somebody has written, but that stand in no list.
    std::vector<PathAndRow> WithoutList(std::string_view start);

    void Put(const std::string& path, const Row& row);
    void Remove(const std::string& path);
    void RemoveBelow(std::string_view path);
    void RemoveUpTo(std::string_view list, std::int64_t score);
    void RemoveOfPlayer(std::string_view player, std::string_view list);
    /// Rows and files.
    void RemoveOfAccount(std::string_view account);

    enum class Bytes { With, Without };
    std::optional<File> GetFile(std::string_view path, Bytes bytes);
    std::int64_t CountFilesBeginning(std::string_view start);
    void PutFile(std::string_view path, const File& file);
    void SetFacts(std::string_view path, std::string_view facts);
    void RemoveFile(std::string_view path);

    Sql& Connection() { return *sql; }
    /// What the queries so far have cost, in about microseconds.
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
    Ahead rowsAhead, rangesAhead;
    double work = 0;
};

} // namespace services::backend
