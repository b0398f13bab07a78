#pragma once

#include "services/backend/Caller.h"
#include "services/backend/tree/Draft.h"
#include "services/backend/tree/Paths.h"

namespace services::backend {

/// One write while it is judged.
struct Proposal {
    Context& context;
    Draft draft;
    double workBefore = context.store.Work(); ///< Where the store's count stood when the request began.
    bool submitsRecording = false;
    std::vector<std::string> addressed; ///< The players to whom it sends a request or a message.
};
struct RowEdit;

/// Who may read and write one kind of row. What no rule names is given to nobody.
struct Rule {
    /// The row's path. A key that ends in * stands for all that begin so.
    std::vector<std::string_view> pattern;
    /// A path above the rows needs at least this many keys.
    std::size_t minKeys;
    enum class Readers { Nobody, Everybody, Named, NamedRarely, OwnPlayer, OwnAccount, NameHolder } readers;
    /// Throws a `RefusedRequest`, or completes the row and adds to the draft what must change with it. None: nobody
    /// writes.
    void (*judge)(RowEdit& edit);

    std::size_t Depth() const { return pattern.size(); }
};

/// All of these throw a `RefusedRequest`.
namespace Rules {

constexpr const char* names = "nicknames";
constexpr std::size_t largestSave = 1 << 20, largestRow = 4 << 10, maxRowsPerNode = 200;

bool CanBeName(std::string_view name);

/// For a row, a member inside it, or the range above it.
const Rule& For(const Keys& keys);

void CheckRead(Context& context, const Keys& keys);
void CheckFileRead(const Caller& caller, const Keys& keys);
void CheckListen(const Caller& caller, const Keys& keys);
void CheckRanking(const Caller& caller, const Keys& keys, const std::string& orderedBy, int count);
/// Judges each row and file whole, as the write would leave it.
void CheckWrite(Proposal& proposal);

/// What to lock, so that no other program writes what the rule for this path looks at.
std::string LockOfNode(const Keys& keys);
std::string LockOfFile(const Keys& keys);

/// The chosen name of the calling player, as he writes it. Empty when he has none.
std::string NameOfCaller(Context& context);

} // namespace Rules
} // namespace services::backend
