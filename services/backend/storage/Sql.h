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

/// The database can't do it now: the disk is full, or the connection is lost. Its text holds no address.
class StorageError : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};
/// It never will: it is damaged, or was made by a newer program.
class UnreadableStorage : public StorageError {
public:
    using StorageError::StorageError;
};

/// One connection to a database: all that differs between SQLite and PostgreSQL. It belongs to one thread at a time.
class Sql {
public:
    virtual ~Sql() = default;

    struct Blob {
        std::string_view bytes;
    };
    using Argument = std::variant<std::monostate, std::int64_t, std::string_view, Blob>;

    /// A row of a result, for as long as the call lasts that shows it.
    class Columns {
    public:
        virtual std::string_view Text(int column) const = 0; ///< Or bytes. Empty for NULL.
        virtual std::optional<std::int64_t> Number(int column) const = 0;

    protected:
        ~Columns() = default;
    };
    using EachRow = std::function<void(const Columns&)>;

    /// The statement is a literal with $1, $2, ...: it is prepared once, and known again by its address. Without
    /// `each`, within a transaction, its failure may be thrown by a later call.
    virtual void Run(const char* statement, std::span<const Argument> arguments, const EachRow& each) = 0;
    /// Once for each list of arguments. Where a statement is a trip to another process, all make one trip.
    using EachRowOfRun = std::function<void(std::size_t run, const Columns&)>;
    virtual void RunMany(const char* statement, const std::vector<std::vector<Argument>>& runs,
                         const EachRowOfRun& each) {
        for (std::size_t run = 0; run < runs.size(); ++run)
            Run(statement, runs[run], [&](const Columns& row) { each(run, row); });
    }
    virtual void RunScript(const std::string& statements) = 0;
    virtual const char* PathType() const = 0; ///< A text that sorts by its bytes.
    virtual const char* BlobType() const = 0;

    /// Until the transaction ends, no other program holds one of these locks. Without any it only reads.
    virtual void Begin(const std::vector<std::string>& locks) = 0;
    /// Returns when it is on the disk. Other programs are told of these paths.
    virtual void Commit(const std::vector<std::string>& changed) = 0;
    virtual void Rollback() noexcept = 0;

    /// What other programs have changed since the last look.
    struct News {
        bool anything = false; ///< Nobody knows what.
        std::vector<std::string> paths;
    };
    virtual News PollChanges() = 0;
    virtual std::chrono::milliseconds LookEvery() const = 0;
};

} // namespace services::backend
