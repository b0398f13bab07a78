#pragma once

#include "services/backend/Caller.h"
#include "services/backend/tree/Draft.h"
#include "services/backend/tree/Paths.h"

namespace services::backend {

/// A write that the rules are checking.
struct Proposal {
    Context& context;
    Draft draft;
    double workBefore = context.store.Work(); ///< The store's cost counter when the request began.
    bool submitsRecording = false;
    std::vector<std::string> addressed; ///< The players that get a friend request or a message.
};
struct RowEdit;

/// Defines who may read and write one kind of row. Rows without a rule are inaccessible.
struct Rule {
    /// The row's path. A key that ends in * matches all keys with the same beginning.
    std::vector<std::string_view> pattern;
    /// The minimum number of keys in a path that names a node above the rows.
    std::size_t minKeys;
    enum class Readers { Nobody, Everybody, Identified, IdentifiedRarely, OwnPlayer, OwnAccount, NameHolder } readers;
    /// Throws `RefusedRequest`, or completes the row and adds related changes to the draft. If null, callers can't
    /// write the row.
    void (*judge)(RowEdit& edit);

    std::size_t Depth() const { return pattern.size(); }
};

/// Forbidden requests and paths without a rule throw `RefusedRequest`.
namespace Rules {

constexpr const char *names = "nicknames", *lostDuels = "lostDuels";
constexpr std::size_t largestSave = 1 << 20, largestRow = 4 << 10, maxRowsPerNode = 200;

bool CanBeName(std::string_view name);

/// Returns the rule for a row, a member inside it, or the range above it.
const Rule& For(const Keys& keys);
/// Returns the maximum size of a row with this rule, in bytes.
std::size_t LargestRowOf(const Rule& rule);

void CheckRead(Context& context, const Keys& keys);
void CheckFileRead(const Caller& caller, const Keys& keys);
void CheckListen(const Caller& caller, const Keys& keys);
void CheckRanking(const Caller& caller, const Keys& keys, const std::string& orderedBy, int count);
/// Checks each changed row and file as a whole, as it would be after the write.
void CheckWrite(Proposal& proposal);

/// These return the name of the lock for this path.
std::string LockOfNode(const Keys& keys);
std::string LockOfFile(const Keys& keys);

/// Returns the calling player's nickname as they spell it, or an empty string if they have none.
std::string NameOfCaller(Context& context);

} // namespace Rules
} // namespace services::backend
