#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace services::backend {

/// A failure of the database, such as a full disk or a lost connection. The error's text may be logged, so it never
/// contains the database's address.
class StorageError : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};
/// The database can't be used at all: it is damaged, or was created by another version of this program.
class UnreadableStorage : public StorageError {
public:
    using StorageError::StorageError;
};

/// One connection to a database, with everything that differs between SQLite and PostgreSQL. Only one thread may use it
/// at a time.
class Sql {
public:
    virtual ~Sql() = default;

    struct Blob {
        std::string_view bytes;
    };
    using Argument = std::variant<std::monostate, std::int64_t, std::string_view, Blob>;

    /// A row of a result. Only valid during the callback that receives it.
    class Columns {
    public:
        virtual std::string_view Text(int column) const = 0; ///< Returns a text or bytes. Empty for NULL.
        virtual std::optional<std::int64_t> Number(int column) const = 0;

    protected:
        ~Columns() = default;
    };
    using EachRow = std::function<void(const Columns&)>;

    /// Runs a statement. It must be a literal with $1, $2, ..., because it is prepared once and then recognized by its
    /// address. Within a transaction, a call without `each` can return before the statement has run. A later call then
    /// throws any error.
    virtual void Run(const char* statement, std::span<const Argument> arguments, const EachRow& each) = 0;
    using EachRowOfRun = std::function<void(std::size_t run, const Columns&)>;
    /// Runs a statement once for each list of arguments. PostgreSQL doesn't wait between the runs.
    virtual void RunMany(const char* statement, const std::vector<std::vector<Argument>>& runs,
                         const EachRowOfRun& each) {
        for (std::size_t run = 0; run < runs.size(); ++run)
            Run(statement, runs[run], [&](const Columns& row) { each(run, row); });
    }
    virtual void RunScript(const std::string& statements) = 0;
    virtual const char* PathType() const = 0; ///< A text type that sorts by bytes.
    virtual const char* BlobType() const = 0;

    /// The name of a lock that excludes all other transactions with locks.
    static constexpr const char* everything = "everything";
    /// Begins a transaction. Until it ends, no other program can hold any of these locks. A transaction without locks
    /// may only read.
    virtual void Begin(const std::vector<std::string>& locks) = 0;
    /// Adds locks to the transaction. Returns false if another program holds one of them. Never waits, because two
    /// transactions could then wait for each other.
    virtual bool TryLock(const std::vector<std::string>& /*locks*/) { return true; }
    /// Returns when the transaction's data is on disk. Other programs learn of the changes from `PollChanges`.
    virtual void Commit(const std::vector<std::string>& changed) = 0;
    virtual void Rollback() noexcept = 0;

    /// What other programs have changed since the last poll.
    struct News {
        bool anything = false; ///< If true, any row may have changed.
        std::vector<std::string> paths;
    };
    virtual News PollChanges() = 0;
    virtual std::chrono::milliseconds PollInterval() const = 0;
};

} // namespace services::backend
